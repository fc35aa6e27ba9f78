// Universal queues: the list of models, the program that switches them, the agent that watches.
#include <gmock/gmock.h>

#include <fstream>

#include "core/printer_data.h"
#include "platform/files/path_map.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_queues.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "platform/values/value_store.h"
#include "printer/model_agent.h"
#include "printer/model_controller.h"
#include "printer/model_records.h"
#include "printer/printer_info.h"
#include "tests/support/plain_configurator.h"
#include "tests/support/plain_host.h"

namespace {

using testing::ElementsAre;
using testing::Pair;

// The path is the configurator's module prefix, C:\Drivers\tormix, followed by a.exe; the list of
// models lies beside it as tormixa.xml. Change the prefix and both have to follow.
constexpr LPCWSTR kController = u"C:\\Drivers\\tormixa.exe";
constexpr LPCWSTR kAgent = u"C:\\Drivers\\agent.dll";
// Three models make two names here. A1 Series, nested in a group, and A1 both shorten to A1, and
// the first one wins. The OEMID has a second line that must be cut off, and the last name holds a
// quote and ends in a backslash, which is awkward in a command line.
constexpr std::string_view kModels =
    "<Models><Group><Model Name='A1 Series' DrvName='Printer A1'><OEMID>a1\nx</OEMID></Model>"
    "</Group><Model Name='A1' DrvName='Other'/><Model Name='B\"2\\'/></Models>";

// Stands in for the configurator of a universal queue. Its public fields are switches that a test
// sets before a call, or records that it reads afterwards.
class UniversalConfigurator : public PlainConfigurator {
public:
    bool Load() override { return true; }
    bool IsUniversalMode() override { return universal; }
    LPCWSTR GetQueueName() override { return u"Office \"2\""; }
    LPCWSTR GetRegistryKeyName() override { return u"c1"; }
    LPCWSTR GetControllerKeyWord() override { return u"ctl"; }
    LPCWSTR GetModulePrefix() override { return u"C:\\Drivers\\tormix"; }
    LPCWSTR GetAgentLibraryPath() override { return kAgent; }
    // An empty deviceId plays a device that doesn't answer. The colour flag is set even then, so a
    // caller has to look at the result before it uses the text.
    bool GetDeviceModelInfo(LPWSTR buffer, DWORD room, bool* color) override {
        *color = true;
        return !deviceId.empty() && CopyText(buffer, room, deviceId);
    }
    ConfigElement* GetFeatureNode(DWORD id) override {
        return id == kFeatureXLDPrinterModel && hasModelFeature ? &m_modelFeature : nullptr;
    }
    // A single byte, 42, is what travels: when ImportQueueSettings of another configurator records
    // 42, the exported settings have arrived there.
    bool ExportQueueSettings(ByteList* settings) override { return settings->Add(42); }
    bool ImportQueueSettings(const ByteList& settings) override {
        imported = settings[0];
        return true;
    }
    // Keeps the model named in the settings that were stored, so a test can see which settings
    // reached the new queue, not merely that some did.
    void PrinterDataStored(IDevMode* settings) override {
        storedModel = GetModelFromDevMode(settings);
    }

    bool universal = true;
    bool hasModelFeature = true;
    std::u16string deviceId;
    int imported = 0;
    std::u16string storedModel;

private:
    ConfigElement m_modelFeature;
};

class CopyingDevMode : public PlainDevMode {
public:
    // The cast is unchecked, so the source has to be a PlainDevMode or derived from it.
    DWORD CopyFrom(IDevMode* source) override {
        blocks = static_cast<PlainDevMode*>(source)->blocks;
        return 1;
    }
    // Reports a needed change once and then clears it, as a repaired block would. A test that
    // wants another report must set mustChange again.
    bool ValidateDevMode(bool) override { return std::exchange(mustChange, false); }
    void Stamp() override { ++stamps; }

    bool mustChange = false;
    int stamps = 0;
};

// Counts the settings it hands out, so a test can expect settingsAlive to be back at 0 when the
// code under test has released them.
class UniversalHost : public PlainHost {
public:
    IDevMode* CreateDevMode(IConfigurator*, const DEVMODEW*, bool) override {
        ++settingsAlive;
        return new CopyingDevMode;
    }
    LONGLONG ModelChanged(HANDLE, LPCWSTR name, DEVMODEW*) override {
        changedQueue = name;
        return 1;
    }
    // Just the name New queue is known. The pointer leads to a member, so the host stays the owner
    // and the caller must not delete it.
    IConfigurator* CreateConfigurator(LPCWSTR name) override {
        return name == std::u16string_view(u"New queue") ? &newQueue : nullptr;
    }

    UniversalConfigurator newQueue;
    std::u16string changedQueue;
};

class PrinterModels : public testing::Test {
protected:
    PrinterModels() {
        AddPrinterQueue({configurator.GetQueueName(), u"LPT1:", {}, true});
        WriteList(kModels);
    }
    // The queue and the shared value store aren't members and would outlive the fixture. Both are
    // put back here, or a model stored by one test could be found by the next.
    ~PrinterModels() override {
        RemovePrinterQueue(configurator.GetQueueName());
        ValueStore::Shared().UseMemory();
    }

    // Directories come first because ofstream creates none. Opening truncates the file, so each
    // call replaces the former list.
    static void WriteList(std::string_view content) {
        const std::filesystem::path file = HostPath(u"C:\\Drivers\\tormixa.xml");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << content;
    }
    // The size is in bytes and includes the terminator: A1 takes (2 + 1) * 2 = 6. That terminator
    // is read from behind the view, so the view must end where a terminated string ends.
    void StoreModel(std::u16string_view model) {
        CPrinterRegistryHandler(&configurator, true)
            .SetData(u"MDL", REG_SZ, model.data(),
                     static_cast<DWORD>((model.size() + 1) * sizeof(WCHAR)));
    }

    // Declared first, the machine is built before the host and the configurator and destroyed
    // after them, and the constructor's body can already write files into it.
    MachineScope machine;
    UniversalHost host;
    UniversalConfigurator configurator;
};

// A changed port makes the sheet ask the device anew.
TEST_F(PrinterModels, StandBehindAPort) {
    EXPECT_EQ(CPrinterInfo(configurator.GetQueueName()).GetPortName(), u"LPT1:");
    EXPECT_EQ(CPrinterInfo(u"No such queue").GetPortName(), u"");
}

TEST_F(PrinterModels, AreListedOnceByTheirShortNames) {
    XldModelList models;
    ASSERT_TRUE(LoadXldModelList(&configurator, &models));
    ASSERT_EQ(models.size(), 2u);
    EXPECT_EQ(models[u"A1"].DrvName, u"Printer A1");
    EXPECT_EQ(models[u"A1"].OEMID, u"a1");
    // An unreadable list counts as an empty one: loading succeeds, and the models left from the
    // call before must be gone. Failure is kept for a file that doesn't exist, as the end of the
    // test shows.
    for (const std::string_view broken : {"<Models><Model Name='X'/>", "", "no list"}) {
        WriteList(broken);
        EXPECT_TRUE(LoadXldModelList(&configurator, &models));
        EXPECT_TRUE(models.empty());
    }
    std::filesystem::remove(HostPath(u"C:\\Drivers\\tormixa.xml"));
    EXPECT_FALSE(LoadXldModelList(&configurator, &models));
}

TEST_F(PrinterModels, ComeFromTheDeviceElseFromTheQueue) {
    // The queue's own model differs from any that the device names, so the expected value tells
    // which source was used.
    constexpr LPCWSTR stored = u"B\"2\\";
    const struct {
        LPCWSTR deviceId;
        LPCWSTR model;
    } cases[] = {
        {u"MFG:Q;MDL:A1 Series;CLS:PRINTER;", u"A1"},
        {u"MDL:A1", u"A1"},
        {u"XMDL:A1;MDL:A1;", stored},
        {u"", stored},
        {u"MDL:Z9;", kUnsupportedColorModel},
    };
    StoreModel(stored);
    // A device that names no model leaves the choice to the queue, and the key XMDL isn't taken
    // for MDL. A device that names an unlisted model, such as Z9, does not: that gives the
    // unsupported colour model.
    for (const auto& test : cases) {
        configurator.deviceId = test.deviceId;
        EXPECT_EQ(DetermineXldModel(&configurator, true, nullptr), test.model);
    }
    // The device still says Z9 and the queue still stores its model, yet with false neither
    // counts. The given name decides, and an unlisted name or null gives the unsupported mono
    // model.
    EXPECT_EQ(DetermineXldModel(&configurator, false, u"A1"), u"A1");
    EXPECT_EQ(DetermineXldModel(&configurator, false, u"Z9"), kUnsupportedMonoModel);
    EXPECT_EQ(DetermineXldModel(&configurator, false, nullptr), kUnsupportedMonoModel);
}

// Names of queues and models are people's own: none may end its argument or add another.
TEST_F(PrinterModels, ReachTheControllerAsOneArgumentEach) {
    DWORD exitCode = 1;
    // exitCode is captured by reference, so the assignment further down changes what the program
    // returns without registering it again.
    machine->programs[kController].function = [&](const auto&) { return exitCode; };
    const std::u16string longName(300, u'n');
    // The first name ends in a backslash that could swallow a closing quote, the second has
    // backslashes before a quote and then something like an option, and the third is 300
    // characters long, too much for a small fixed buffer.
    for (const std::u16string& model :
         {std::u16string(u"B\"2\\"), std::u16string(u"\\\\\" -x"), longName}) {
        EXPECT_EQ(XldConroller_SetPrinterModel(&configurator, model), 1);
        const ProgramStart& start = machine->programStarts.back();
        EXPECT_THAT(start.arguments, ElementsAre(u"-switch", u"Office \"2\"", model));
        EXPECT_FALSE(start.elevated);
    }
    exitCode = 0;
    EXPECT_EQ(XldConroller_SetPrinterModel(&configurator, u"A1"), 0);
    // With no program to start the result is 0, the same as when the controller itself answers 0.
    machine->programs.clear();
    EXPECT_EQ(XldConroller_SetPrinterModel(&configurator, u"A1"), 0);
}

TEST_F(PrinterModels, GiveNewQueuesTheSettingsOfTheOld) {
    std::u16string keyPath;
    DWORD exitCode = 1;
    // Plays the controller: it opens the key whose path is the fourth argument and leaves the new
    // queue's name there, which is how the caller learns of it. The path is kept so that the test
    // can look for the key afterwards.
    machine->programs[kController].function = [&](const std::vector<std::u16string>& arguments) {
        keyPath = arguments.at(3);
        HKEY key = nullptr;
        EXPECT_EQ(RegOpenKeyExW(HKEY_CURRENT_USER, keyPath.c_str(), 0, KEY_ALL_ACCESS, &key), 0);
        const std::u16string name = u"New queue";
        RegSetValueExW(key, u"QueueName", 0, REG_SZ, reinterpret_cast<const BYTE*>(name.c_str()),
                       static_cast<DWORD>((name.size() + 1) * sizeof(WCHAR)));
        RegCloseKey(key);
        return exitCode;
    };
    PlainDevMode settings;
    SetModelToDevMode(&settings, u"A1");
    // The chain runs from the name in the key to CreateConfigurator, which knows that name, and on
    // to newQueue, where the model and the exported byte must arrive.
    EXPECT_EQ(AddQueueForModel(&configurator, false, u"A1", &settings), 1);
    EXPECT_TRUE(machine->programStarts.back().elevated);
    EXPECT_EQ(host.newQueue.storedModel, u"A1");
    EXPECT_EQ(host.newQueue.imported, 42);
    EXPECT_EQ(host.settingsAlive, 0);

    // The program still writes the name but reports 0, so the result must decide: nothing may be
    // imported although a queue name is there.
    exitCode = 0;
    host.newQueue.imported = 0;
    EXPECT_EQ(AddQueueForModel(&configurator, false, u"A1", &settings), 0);
    EXPECT_EQ(host.newQueue.imported, 0);
    HKEY key = nullptr;
    // The path is that of the second run, so the temporary key has to be removed after a failed
    // start as well.
    EXPECT_NE(RegOpenKeyExW(HKEY_CURRENT_USER, keyPath.c_str(), 0, KEY_READ, &key), 0);
}

TEST_F(PrinterModels, AreSwitchedWhenTheDeviceIsAnotherOne) {
    machine->programs[kController].function = [](const auto&) { return 1; };
    StoreModel(u"A1");
    // Device and queue agree on A1, so no program may start. With Z9 they differ, and the queue is
    // switched to the unsupported colour model.
    configurator.deviceId = u"MDL:A1;";
    EXPECT_EQ(
        CallXldAgent(&configurator, nullptr, nullptr, nullptr, kEventSelectModel, nullptr, nullptr),
        kAgentDone);
    EXPECT_TRUE(machine->programStarts.empty());
    configurator.deviceId = u"MDL:Z9;";
    EXPECT_EQ(
        CallXldAgent(&configurator, nullptr, nullptr, nullptr, kEventSelectModel, nullptr, nullptr),
        kAgentModelChanged);
    EXPECT_EQ(machine->programStarts.back().arguments.back(), kUnsupportedColorModel);
    EXPECT_TRUE(CPrinterRegistryHandler(&configurator, false).IsAutoSelect());
    EXPECT_EQ(host.settingsAlive, 0);
}

// The agent is passed on as a plain function pointer and can't capture, so the wanted result has
// to wait in a global.
LONGLONG agentResult = 0;

// Plays the agent library's entry point. It calls back twice: a copy of the request with another
// Reserved value must be turned away with 0, while the request it was given reaches the host,
// whose ModelChanged returns 1.
LONGLONG ProcessXLDAgent(PRINTERINFO* request, DEVMODEW* devMode,
                         LONGLONG (*modelChanged)(PRINTERINFO*, DEVMODEW*)) {
    EXPECT_EQ(request->Reserved, 0u);
    EXPECT_EQ(DWORD{request->Event}, kEventDocumentSheetOpens);
    PRINTERINFO foreign = *request;
    foreign.Reserved = 1;
    EXPECT_EQ(modelChanged(&foreign, devMode), 0);
    EXPECT_EQ(modelChanged(request, devMode), 1);
    return agentResult;
}

// The first two events stamp the settings exactly once each; the third must leave them as they
// are.
TEST_F(PrinterModels, GetFreshlyStampedSettingsForTwoEvents) {
    for (const auto& [event, stamps] :
         {std::pair{kEventStamp1, 1}, {kEventStamp2, 1}, {kEventPresetMade, 0}}) {
        CopyingDevMode settings;
        EXPECT_EQ(CallXldAgent(&configurator, nullptr, nullptr, nullptr, event, &settings, nullptr),
                  kAgentDone);
        EXPECT_EQ(settings.stamps, stamps) << event;
    }
}

TEST_F(PrinterModels, AreWatchedByAnAgent) {
    configurator.hasModelFeature = false;
    CopyingDevMode settings;
    bool compatible = false;
    // mustChange is set before each call because ValidateDevMode clears it; otherwise the second
    // call would see settings that need nothing.
    const auto call = [&] {
        settings.mustChange = true;
        return CallXldAgent(&configurator, nullptr, u"Office", nullptr, kEventDocumentSheetOpens,
                            &settings, &compatible);
    };
    // Sheets go on without an agent.
    EXPECT_EQ(call(), E_FAIL);
    EXPECT_FALSE(compatible);
    // A library without the expected function is no error: the call is done, whereas a missing
    // library gives E_FAIL.
    machine->libraries[kAgent] = {};
    EXPECT_EQ(call(), kAgentDone);

    machine->libraries[kAgent].functions["ProcessXLDAgent"] =
        reinterpret_cast<NativeFunction>(ProcessXLDAgent);
    // Whatever the agent returns comes back unchanged. The host hears of Office, the name given to
    // the call, and not the configurator's own queue name.
    for (const LONGLONG result : {kAgentFailed, kAgentDone, kAgentModelChanged}) {
        agentResult = result;
        EXPECT_EQ(call(), result);
        EXPECT_TRUE(compatible);
        EXPECT_EQ(host.changedQueue, u"Office");
    }
    // agentResult still holds kAgentModelChanged, so kAgentDone shows that no agent was asked, and
    // compatible must fall back from true to false.
    configurator.universal = false;
    EXPECT_EQ(call(), kAgentDone);
    EXPECT_FALSE(compatible);
}

}  // namespace
