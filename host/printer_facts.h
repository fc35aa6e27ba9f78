// What printer.xml says of a printer: its queue, its surroundings, and what its device answers.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "blocks/device_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/job_blocks.h"
#include "host/config_tree.h"

struct StoredText {
    std::u16string store;  // registry: printer, driver, module or ui; empty: printer data
    std::u16string name;
    std::u16string type;  // sz, dword or binary (hexadecimal)
    std::u16string value;
};

struct PrinterFacts {
    explicit PrinterFacts(const ConfigNode& printer);

    // Identity
    std::u16string queue;
    std::u16string name;  // as people see it
    std::u16string port;
    DWORD language;
    std::u16string registryKey;
    std::u16string controllerKey;
    std::u16string configurationKey;
    std::u16string modulePrefix;
    std::u16string dataFolder;
    std::u16string profileFolder;
    std::u16string agentLibrary;
    std::u16string suppliesLink;
    bool pageSetSelector;
    WORD manualFeeder;
    BYTE preinstalled;

    // Flags
    DWORD capabilityFlags;
    bool isUniversal;
    bool isOffline;
    bool usesXps;

    // Environment
    bool isFilePort;
    bool isNetworkPort;
    bool isNetworkPortRestricted;
    bool hasOwnPrintProcessor;
    bool isDirectPrinting;
    bool isRawDatatype;
    bool isSystemContext;
    bool hasPublicKey;
    bool isEcoForced;
    bool isNetInstalled;
    bool isNetSupported;
    bool hasEmulation;
    bool isQsmInstalled;
    bool isQsmPullPrint;
    bool needsPortraitCustomSize;
    bool hasOptionalDadf;
    int optionalImage;

    std::u16string logonName;
    std::u16string computerName;
    std::u16string domainName;

    // Device. Without a connection nothing below is told.
    bool isConnected;
    std::u16string deviceId;
    bool isColorDevice;
    WORD support;
    std::vector<std::pair<LONGLONG, LONGLONG>> responses;  // by kind of job
    int stapleMode;
    std::optional<EcoPrintingData> eco;
    std::optional<EcoSimulationParameters> ecoSimulation;
    std::vector<TrayFeedEntry> trayFeeds;
    std::vector<UserBoxRecord> boxes;
    std::optional<ConfigNode> installedOptions;  // values by feature name

    // Companions
    std::u16string monitorState;  // none, enabled, greyed, or found but not registered
    bool monitorStarts;
    DWORD colorManagerState;
    LONGLONG agentResult;
    bool agentReportsChange;

    // Stores, as they are when the queue is new
    std::vector<StoredText> storedTexts;
    bool hasStoredDevMode;
};
