/*
 * Turns the tree of printer.xml into a PrinterFacts, all within its constructor. The root's
 * attributes fill the identity in the initializer list, a table of member pointers fills most
 * flags, and the body then reads the child elements. A missing element isn't an error: ChildOf
 * puts an empty node in its place, and the defaults given at each read apply. Everything is
 * copied, so the tree may go away afterwards, as UpdateFacts relies on when it passes a local
 * copy.
 */
#include "host/printer_facts.h"

#include "blocks/field_text.h"
#include "platform/text/wide_text.h"

namespace {

const ConfigNode& ChildOf(const ConfigNode& node, std::u16string_view element) {
    // Static, so that the returned reference outlives the call. All missing elements share this
    // one node.
    static const ConfigNode missing;
    const ConfigNode* child = node.FindChild(element);
    return child ? *child : missing;
}

// The default stands in only for an absent attribute: one that is there but empty gives an empty
// text.
std::u16string TextOf(const ConfigNode& node, std::u16string_view attribute,
                      std::u16string_view missing = {}) {
    const std::u16string* value = node.Find(attribute);
    return std::u16string(value ? *value : missing);
}

WORD WordOf(const ConfigNode& node, std::u16string_view attribute) {
    // Keeps the low 16 bits: 65537 becomes 1, and -1 becomes 65535.
    return static_cast<WORD>(node.GetInt(attribute));
}

// Attributes have the names of the features that eco printing rules.
EcoPrintingData ReadEco(const ConfigNode& node) {
    EcoPrintingData eco{};
    // One attribute fills both fields, so the two can't be described differently.
    eco.EcoType = eco.DeviceStatus = WordOf(node, u"status");
    eco.Duplex = {WordOf(node, u"Duplex"), WordOf(node, u"DuplexReverse")};
    eco.Layout.Type = WordOf(node, u"LayoutOptions");
    eco.Layout.PagesPerSideIndex = WordOf(node, u"PagesPerSideIndex");
    eco.ColorMode = WordOf(node, u"ColorMode");
    eco.Quality = WordOf(node, u"Quality");
    eco.TonerSave = WordOf(node, u"TonerSave");
    eco.SkipBlankPages = WordOf(node, u"SkipBlankPages");
    SetFieldText(eco.Password, node.Get(u"password"));
    return eco;
}

// Ties an attribute to the float that it fills, so a further parameter needs only a row in the
// table.
struct SimulationFact {
    std::u16string_view attribute;
    float EcoSimulationParameters::*parameter;
};

constexpr SimulationFact kSimulationFacts[] = {
    {u"grayscaleToner", &EcoSimulationParameters::GrayscaleTonerSaving},
    {u"firstQuality", &EcoSimulationParameters::FirstQualityTonerIncrease},
    {u"lastQuality", &EcoSimulationParameters::LastQualityTonerSaving},
    {u"paperWeight", &EcoSimulationParameters::PaperWeight},
    {u"colourEnergy", &EcoSimulationParameters::ColorEnergyWeight},
    {u"grayscaleEnergy", &EcoSimulationParameters::GrayscaleEnergyWeight},
    {u"colourTonerWeight", &EcoSimulationParameters::ColorTonerWeight},
    {u"grayscaleTonerWeight", &EcoSimulationParameters::GrayscaleTonerWeight},
};

EcoSimulationParameters ReadEcoSimulation(const ConfigNode& node) {
    // Starts from the defaults, and only attributes that are present replace them. Text that isn't
    // a number counts as present and gives 0, since _wtof returns that.
    EcoSimulationParameters parameters = kDefaultEcoSimulation;
    for (const SimulationFact& fact : kSimulationFacts)
        if (const std::u16string* value = node.Find(fact.attribute))
            parameters.*fact.parameter = static_cast<float>(_wtof(value->c_str()));
    return parameters;
}

UserBoxRecord ReadBox(const ConfigNode& node) {
    UserBoxRecord box{WordOf(node, u"number"), WordOf(node, u"secure"), {}};
    SetFieldText(box.Name, node.Get(u"name"));
    return box;
}

// Adds one entry for each child and repeats the parent's key in it. A parent without a key gives
// an empty store, which stands for printer data.
void ReadStoredTexts(const ConfigNode& node, std::vector<StoredText>& texts) {
    for (const ConfigNode& value : node.children)
        texts.push_back({TextOf(node, u"key"), TextOf(value, u"name"),
                         TextOf(value, u"type", u"sz"), value.text});
}

// Names the element below the root, its attribute and the member that takes the flag.
struct FlagFact {
    std::u16string_view element;
    std::u16string_view attribute;
    bool PrinterFacts::*flag;
};

// PrinterFacts gives its bools no initial values, so a new one needs a row here or an assignment
// in the constructor; otherwise it stays indeterminate.
constexpr FlagFact kFlagFacts[] = {
    {u"flags", u"universal", &PrinterFacts::isUniversal},
    {u"flags", u"offline", &PrinterFacts::isOffline},
    {u"flags", u"xps", &PrinterFacts::usesXps},
    {u"environment", u"filePort", &PrinterFacts::isFilePort},
    {u"environment", u"networkPort", &PrinterFacts::isNetworkPort},
    {u"environment", u"networkPortRestricted", &PrinterFacts::isNetworkPortRestricted},
    {u"environment", u"ownPrintProcessor", &PrinterFacts::hasOwnPrintProcessor},
    {u"environment", u"directPrinting", &PrinterFacts::isDirectPrinting},
    {u"environment", u"rawDatatype", &PrinterFacts::isRawDatatype},
    {u"environment", u"systemContext", &PrinterFacts::isSystemContext},
    {u"environment", u"publicKey", &PrinterFacts::hasPublicKey},
    {u"environment", u"ecoForced", &PrinterFacts::isEcoForced},
    {u"environment", u"netInstalled", &PrinterFacts::isNetInstalled},
    {u"environment", u"netSupported", &PrinterFacts::isNetSupported},
    {u"environment", u"emulation", &PrinterFacts::hasEmulation},
    {u"environment", u"qsmInstalled", &PrinterFacts::isQsmInstalled},
    {u"environment", u"qsmPullPrint", &PrinterFacts::isQsmPullPrint},
    {u"environment", u"portraitCustomSize", &PrinterFacts::needsPortraitCustomSize},
    {u"environment", u"optionalDadf", &PrinterFacts::hasOptionalDadf},
    {u"device", u"connected", &PrinterFacts::isConnected},
    {u"device", u"colour", &PrinterFacts::isColorDevice},
    {u"agent", u"calls", &PrinterFacts::agentReportsChange},
};

}  // namespace

// The name falls back to the queue, so queue must stay declared before name in the struct: members
// are initialised in the order of their declaration, not of this list.
PrinterFacts::PrinterFacts(const ConfigNode& printer)
    : queue(printer.Get(u"queue")),
      name(TextOf(printer, u"name", queue)),
      port(printer.Get(u"port")),
      language(printer.GetInt(u"language", 3)),
      registryKey(printer.Get(u"driverkey")),
      controllerKey(TextOf(printer, u"controllerkey", u"Controller")),
      configurationKey(printer.Get(u"configkey")),
      modulePrefix(printer.Get(u"stem")),
      dataFolder(printer.Get(u"data")),
      profileFolder(TextOf(printer, u"profiles", u"C:\\Drivers\\Profiles\\")),
      agentLibrary(TextOf(printer, u"agentlibrary", u"C:\\Drivers\\agent.dll")),
      suppliesLink(printer.Get(u"supplies")),
      pageSetSelector(printer.GetFlag(u"selector")),
      manualFeeder(WordOf(printer, u"manualfeeder")),
      preinstalled(static_cast<BYTE>(printer.GetInt(u"preinstalled"))) {
    for (const FlagFact& fact : kFlagFacts)
        this->*fact.flag = ChildOf(printer, fact.element).GetFlag(fact.attribute);
    capabilityFlags = ChildOf(printer, u"flags").GetInt(u"capability");
    optionalImage = ChildOf(printer, u"environment").GetInt(u"optionalImage");

    const ConfigNode& user = ChildOf(printer, u"user");
    logonName = user.Get(u"logon");
    computerName = user.Get(u"computer");
    domainName = user.Get(u"domain");

    // Read even if the device isn't connected. Whoever uses these facts has to look at isConnected
    // first, as TakeDeviceReport does.
    const ConfigNode& device = ChildOf(printer, u"device");
    deviceId = device.Get(u"id");
    support = WordOf(device, u"support");
    stapleMode = device.GetInt(u"staple");
    // Responses, feeds and boxes add up in the order of the file, while of several eco, simulation
    // or options elements the last one counts. Without such an element the optional stays empty,
    // which differs from an answer full of zeros.
    for (const ConfigNode& answer : device.children) {
        if (answer.name == u"response")
            responses.emplace_back(answer.GetInt(u"kind"), answer.GetInt(u"value"));
        if (answer.name == u"eco") eco = ReadEco(answer);
        if (answer.name == u"simulation") ecoSimulation = ReadEcoSimulation(answer);
        if (answer.name == u"feed")
            trayFeeds.push_back({WordOf(answer, u"source"), WordOf(answer, u"paper"),
                                 WordOf(answer, u"type"), WordOf(answer, u"short")});
        if (answer.name == u"box") boxes.push_back(ReadBox(answer));
        // Copies the node with its content, as the tree needn't outlive the constructor.
        if (answer.name == u"options") installedOptions = answer;
    }

    const ConfigNode& monitor = ChildOf(printer, u"monitor");
    monitorState = TextOf(monitor, u"state", u"none");
    // The default of 1 means that the monitor starts unless the file says 0.
    monitorStarts = monitor.GetInt(u"starts", 1) != 0;
    colorManagerState = ChildOf(printer, u"colourmanager").GetInt(u"state");
    agentResult = ChildOf(printer, u"agent").GetInt(u"result", 1);

    // Both kinds share one list, in the order of the file, and are told apart by their store.
    for (const ConfigNode& child : printer.children)
        if (child.name == u"registry" || child.name == u"printerdata")
            ReadStoredTexts(child, storedTexts);
    // A printer without a devmode element counts as having a stored one; only a default of 0
    // denies it.
    hasStoredDevMode = ChildOf(printer, u"devmode").GetInt(u"default", 1) != 0;
}
