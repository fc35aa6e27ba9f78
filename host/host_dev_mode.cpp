#include "host/host_dev_mode.h"

#include <algorithm>
#include <cstring>
#include <memory>
#include <vector>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/dev_mode_services.h"
#include "host/host_journal.h"
#include "host/missing_features.h"
#include "host/printer_configurator.h"
#include "host/queue_values.h"

namespace {

// Blocks whose words stand in public fields for a part; the host serves them whole.
DWORD SizeOfPublicBlock(DWORD id) {
    switch (id) {
        case kFeatureAdjustmentColorMatching:
            return sizeof(ColorMatchingData);
        case kFeatureColorMode:
            return sizeof(ColorModeData);
        case kFeatureOrientation:
            return sizeof(OrientationData);
        case kFeaturePaperSize:
            return sizeof(PaperSizeData);
        case kFeatureEcoPrinting:
            return sizeof(EcoPrintingData);
        default:
            return 0;
    }
}

// Two ids can stand for one block, or one of them for a part of it.
struct SharedBlock {
    DWORD id;
    DWORD keptAs;
    DWORD offset;
    DWORD size;

    DWORD GetPlace() const { return kPrivateLayout.blocks[keptAs].offset + offset; }
};

constexpr SharedBlock kSharedBlocks[] = {
    {kFeatureCoverPage, kFeatureSpecialPages, offsetof(SpecialPagesData, Cover),
     sizeof(CoverPageData)},
    {kFeaturePrintHold, kFeaturePrintMode, 0, sizeof(PrintHoldData)},
    {kFeatureAdminJobAccounting, kFeatureJobAccounting, 0, sizeof(JobAccountingData)},
};

template <class Record>
Record ReadRecord(const void* data) {
    Record record;
    std::memcpy(&record, data, sizeof(record));
    return record;
}

template <class Record>
DWORD PutRecord(const Record& record, void* buffer) {
    std::memcpy(buffer, &record, sizeof(record));
    return sizeof(record);
}

// "Printer default" leaves the choice to the printer: the public field says simplex.
WORD ShownDuplexMode(WORD mode) {
    return mode == kDuplexPrinterDefault ? WORD{kDuplexOff} : mode;
}

}  // namespace

CHostDevMode::CHostDevMode(PrinterConfigurator& configurator, HostJournal& journal)
    : CDevMode(&configurator), m_printer(configurator), m_journal(journal) {
    ++m_journal.counters.devModes;
    ++m_journal.devModesMade;
}

CHostDevMode::~CHostDevMode() {
    --m_journal.counters.devModes;
}

bool CHostDevMode::IsOwn(const DEVMODEW& devMode) {
    if (devMode.dmSize != sizeof(DEVMODEW) || devMode.dmDriverExtra < sizeof(PrivateHead))
        return false;
    const auto head = ReadRecord<PrivateHead>(&devMode + 1);
    return head.Signature == kPrivateSignature && head.Version == kPrivateVersion;
}

void CHostDevMode::InitDefaults() {
    std::vector<BYTE> empty(GetDefaultSize());
    auto* devMode = reinterpret_cast<DEVMODEW*>(empty.data());
    devMode->dmSize = sizeof(DEVMODEW);
    devMode->dmDriverExtra = kPrivateLayout.size;
    SetDevMode(devMode);
    DoInit();
}

void CHostDevMode::InitPrinterDefaults() {
    InitDefaults();
    ApplyPrinterData();
    ApplyDocumentData();
}

// --- Whole objects ---

DWORD CHostDevMode::SetDevMode(const DEVMODEW* devMode) {
    // The private part must follow 220 bytes of public fields, or it would reach beyond its room.
    if (devMode && devMode->dmSize != sizeof(DEVMODEW)) return 0;
    const DWORD copied = CDevMode::SetDevMode(devMode);
    if (copied == 0) return 0;
    // A later release's is longer, but callers have only room for ours.
    GetDevModePtr()->dmDriverExtra = kPrivateLayout.size;
    if (!IsOwn(*devMode)) {
        std::fill_n(GetPrivatePart(), kPrivateLayout.size, BYTE{0});
        Head()->Signature = kPrivateSignature;
        Head()->Version = kPrivateVersion;
        Head()->Preinstalled = m_printer.GetFacts().preinstalled;
    }
    JoinCoverRecords();
    return copied;
}

// Earlier releases kept plain covers apart from the cover among the special pages, which had no
// paper size unless a ticket brought one. The record that is switched on is the document's.
void CHostDevMode::JoinCoverRecords() {
    BYTE* const apart = GetPrivatePart() + kPrivateLayout.blocks[kFeatureCoverPage].offset;
    if (std::all_of(apart, apart + sizeof(CoverPageData), [](BYTE byte) { return byte == 0; }))
        return;
    const auto plain = ReadRecord<CoverPageData>(apart);
    auto cover = ReadBlock<CoverPageData>(this, kFeatureCoverPage);
    if (cover.Mode == kCoverNone) cover = plain;
    if (cover.Size.Value == 0) cover.Size = plain.Size;
    WriteBlock(this, kFeatureCoverPage, cover);
    PutRecord(CoverPageData{}, apart);
}

IDevMode* CHostDevMode::Clone(IDevMode* source, DWORD) {
    auto clone = std::make_unique<CHostDevMode>(m_printer, m_journal);
    if (source && source->GetDevModePtr()) clone->CopyFrom(source);
    return clone.release();
}

// Earlier releases wrote the name that people see in place of the queue's. A name without an end
// is a sign of damage, not of another queue.
bool CHostDevMode::IsOfAnotherQueue() {
    const std::u16string_view name = FieldText(GetDevModePtr()->dmDeviceName);
    constexpr std::size_t longest = std::size(DEVMODEW().dmDeviceName) - 1;
    const auto isIt = [=](std::u16string_view known) { return known.substr(0, longest) == name; };
    return name.size() <= longest && !isIt(m_printer.GetQueueName()) &&
           !isIt(m_printer.GetPrinterName());
}

// Every DEVMODE that comes from outside passes here. It may have been made for another queue.
bool CHostDevMode::ApplyPrinterData() {
    if (!GetDevModePtr()) return true;
    SetPreinstalledFlags(m_printer.GetFacts().preinstalled);
    // A program may have set the public field alone. The setting behind it would come back below.
    if (DuplexData duplex; ReadBlock(this, GetDuplexFeatureId(), duplex))
        StoredDuplex(GetDuplexFeatureId()) = duplex;
    CHostDevMode defaults(m_printer, m_journal);
    defaults.InitDefaults();
    // Untouched settings take the default of whichever duplex feature the queue's options bring.
    const bool isDuplexChosen = CompareFeatureData(GetDuplexFeatureId(), this, &defaults) != 0;
    DEVMODEW& fields = *GetDevModePtr();
    const DEVMODEW given = fields;

    ResetMissingFeatures(*this, defaults);
    CopyFeatureData(kFeatureAutoConfiguration, this, &defaults);
    CDevMode::ApplyPrinterData();
    if (IsOfAnotherQueue())
        TakeModelFrom(*this, defaults, m_printer.GetInstalledOptionIds());
    else if (m_printer.IsUniversalMode())  // which may have had another model
        TakeModelFrom(*this, defaults, {});
    ApplyInstalledOptions(m_printer, *this, defaults);
    m_printer.TakeDeviceReport(*this, false);

    // What programs read and write is theirs, whatever the printer has: so a document stays
    // two-sided with a duplex unit and without.
    const SHORT duplex = isDuplexChosen ? given.dmDuplex : fields.dmDuplex;
    fields = given;
    fields.dmDuplex = duplex;
    // No page shows the other duplex feature, but eco printing reads it, and it would come back
    // with the unit.
    const DWORD other =
        GetDuplexFeatureId() == kFeatureDuplex ? kFeatureDuplexManual : kFeatureDuplex;
    DuplexData& unused = StoredDuplex(other);
    if (IsTwoSided(unused.Mode) && unused.Mode != defaults.StoredDuplex(other).Mode) unused = {};
    SetFieldText(fields.dmDeviceName, m_printer.GetQueueName());
    ShowQuality();
    return true;
}

// Who asks may have set neither object that the rules fall back to.
bool CHostDevMode::ValidateDevMode(bool) {
    IDevMode* const givenDefault = GetDefaultDevMode();
    IDevMode* const givenScratch = GetScratchDevMode();
    std::unique_ptr<IDevMode> ownDefault;
    std::unique_ptr<IDevMode> ownScratch;
    if (!givenDefault) {
        auto defaults = std::make_unique<CHostDevMode>(m_printer, m_journal);
        defaults->InitPrinterDefaults();
        ownDefault = std::move(defaults);
        SetDefaultDevMode(ownDefault.get());
    }
    if (!givenScratch) {
        // As on the sheets: the printer's defaults would hold what its eco printing imposes.
        auto scratch = std::make_unique<CHostDevMode>(m_printer, m_journal);
        scratch->InitDefaults();
        ownScratch = std::move(scratch);
        SetScratchDevMode(ownScratch.get());
    }
    const bool changed = Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr);
    SetDefaultDevMode(givenDefault);
    SetScratchDevMode(givenScratch);
    return changed;
}

void CHostDevMode::SetPreinstalledFlags(BYTE flags) {
    if (Head()) Head()->Preinstalled = flags;
}

void CHostDevMode::SetChecksum(DWORD checksum) {
    if (Head()) Head()->Checksum = checksum;
}

void CHostDevMode::SetCapabilityFlags(DWORD flags) {
    if (Head()) Head()->CapabilityFlags = flags;
}

void CHostDevMode::SetSecureReleaseMode(DWORD mode) {
    if (Head()) Head()->SecureReleaseMode = mode;
}

DWORD CHostDevMode::GetDefaultSize() {
    return sizeof(DEVMODEW) + kPrivateLayout.size;
}

DWORD CHostDevMode::GetRequiredSize(const DEVMODEW* devMode) {
    return std::max(GetDefaultSize(), DWORD{devMode->dmSize} + devMode->dmDriverExtra);
}

// --- Blocks ---

DWORD CHostDevMode::GetFeatureData(DWORD id, void* buffer, DWORD size) {
    if (!GetDevModePtr() || id > kLastFeatureId) return 0;
    for (const SharedBlock& shared : kSharedBlocks) {
        if (shared.id != id) continue;
        if (buffer && size >= shared.size)
            std::memcpy(buffer, GetPrivatePart() + shared.GetPlace(), shared.size);
        return shared.size;
    }
    if (id == kFeatureDuplex || id == kFeatureDuplexManual) return GetDuplex(id, buffer, size);
    if (id == kFeaturePreviewDevice) return GetPreviewDevice(buffer, size);
    if (id == kFeatureSubstitutionTable) return GetFontTable(buffer, size);
    if (kPrivateLayout.blocks[id].size != 0) return GetPrivateBlock(id, buffer, size);
    if (SizeOfPublicBlock(id) != 0) return GetPublicBlock(id, buffer, size);
    return CDevMode::GetFeatureData(id, buffer, size);
}

DWORD CHostDevMode::SetFeatureData(DWORD id, const void* data, DWORD size) {
    if (!GetDevModePtr() || id > kLastFeatureId) return 0;
    for (const SharedBlock& shared : kSharedBlocks) {
        if (shared.id != id) continue;
        if (!data || size < shared.size) return 0;
        std::memcpy(GetPrivatePart() + shared.GetPlace(), data, shared.size);
        return shared.size;
    }
    if (id == kFeatureDuplex || id == kFeatureDuplexManual) return SetDuplex(id, data, size);
    if (id == kFeaturePreviewDevice) return SetPreviewDevice(data, size);
    if (id == kFeatureSubstitutionTable) return SetFontTable(data, size);
    if (kPrivateLayout.blocks[id].size != 0) return SetPrivateBlock(id, data, size);
    if (SizeOfPublicBlock(id) != 0) return SetPublicBlock(id, data, size);
    return CDevMode::SetFeatureData(id, data, size);
}

DWORD CHostDevMode::GetPrivateBlock(DWORD id, void* buffer, DWORD size) {
    const PrivatePlace place = kPrivateLayout.blocks[id];
    const BYTE* block = GetPrivatePart() + place.offset;
    if (buffer && IsLongNumber(id) && size >= sizeof(WORD) && size < sizeof(DWORD))
        return PutRecord(ReadRecord<WORD>(block), buffer);
    if (!buffer || size < place.size) return place.size;
    std::memcpy(buffer, block, place.size);
    if (id == kFeatureLayoutOptions) {
        // The unit of lengths is a setting of the preview.
        GetFeatureData(kFeaturePreviewLayout,
                       static_cast<BYTE*>(buffer) + offsetof(LayoutOptionsData, Inch),
                       sizeof(WORD));
    } else if (id == kFeatureAvailableMemory) {
        AvailableMemoryData memory = ReadRecord<AvailableMemoryData>(block);
        memory.Largest = m_printer.GetLargestMemory(Value(kFeaturePrinterMemory));
        PutRecord(memory, buffer);
    }
    return place.size;
}

DWORD CHostDevMode::SetPrivateBlock(DWORD id, const void* data, DWORD size) {
    const PrivatePlace place = kPrivateLayout.blocks[id];
    BYTE* block = GetPrivatePart() + place.offset;
    if (data && IsLongNumber(id) && size >= sizeof(WORD) && size < sizeof(DWORD)) {
        PutRecord(DWORD{ReadRecord<WORD>(data)}, block);
        return sizeof(WORD);
    }
    if (!data || size < place.size) return 0;
    if (id == kFeatureDuplexUnit) {
        SetDuplexUnit(ReadRecord<WORD>(data));
        return place.size;
    }
    std::memcpy(block, data, place.size);
    if (id == kFeatureQuality) ShowQuality();
    // Words that reading doesn't take from here stay 0, so that equal settings have equal bytes.
    if (id == kFeatureLayoutOptions) PutRecord(WORD{0}, block + offsetof(LayoutOptionsData, Inch));
    if (id == kFeatureAvailableMemory)
        PutRecord(DWORD{0}, block + offsetof(AvailableMemoryData, Largest));
    return place.size;
}

DWORD CHostDevMode::GetPublicBlock(DWORD id, void* buffer, DWORD size) {
    const DWORD needed = SizeOfPublicBlock(id);
    if (!buffer || size < needed) return needed;
    if (CDevMode::GetFeatureData(id, buffer, size) == 0) return 0;
    for (std::size_t i = 0; i < std::size(kAddedWords); ++i)
        if (kAddedWords[i].feature == id)
            std::memcpy(static_cast<BYTE*>(buffer) + kAddedWords[i].offset,
                        GetPrivatePart() + kPrivateLayout.addedWords[i], kAddedWords[i].size);
    return needed;
}

DWORD CHostDevMode::SetPublicBlock(DWORD id, const void* data, DWORD size) {
    const DWORD needed = SizeOfPublicBlock(id);
    const DWORD taken = CDevMode::SetFeatureData(id, data, size);
    if (!data || size < needed) return taken;
    for (std::size_t i = 0; i < std::size(kAddedWords); ++i)
        if (kAddedWords[i].feature == id)
            std::memcpy(GetPrivatePart() + kPrivateLayout.addedWords[i],
                        static_cast<const BYTE*>(data) + kAddedWords[i].offset,
                        kAddedWords[i].size);
    return needed;
}

// The public field only tells the quality, in dots per inch; an overlay is compared with it. Of two
// resolutions it has the coarser one, so that a draft differs from the normal quality.
void CHostDevMode::ShowQuality() {
    const ConfigElement* qualities = m_printer.GetFeatureNode(kFeatureQuality);
    const ConfigItem* item =
        qualities ? qualities->FindItemByValue(Value(kFeatureQuality)) : nullptr;
    const int across = item ? item->GetIntAttribute(u"PUBLIC") : 0;
    if (across == 0) return;
    DEVMODEW& devMode = *GetDevModePtr();
    devMode.dmFields |= DM_PRINTQUALITY;
    devMode.dmPrintQuality =
        static_cast<SHORT>(std::min(across, item->GetIntAttribute(u"YRESOLUTION", across)));
}

// --- Duplex: each of the two features keeps its own, the public field shows the one in effect ---

DuplexData& CHostDevMode::StoredDuplex(DWORD id) {
    return id == kFeatureDuplex ? Head()->Duplex : Head()->DuplexManual;
}

DWORD CHostDevMode::GetDuplex(DWORD id, void* buffer, DWORD size) {
    if (!buffer || size < sizeof(DuplexData)) return sizeof(DuplexData);
    DuplexData duplex = StoredDuplex(id);
    if (id == GetDuplexFeatureId()) {
        DuplexData shown{};
        if (CDevMode::GetFeatureData(id, &shown, sizeof(shown)) == 0) return 0;
        // An application may have changed the public field alone.
        if (ShownDuplexMode(duplex.Mode) != shown.Mode) duplex.Mode = shown.Mode;
    }
    return PutRecord(duplex, buffer);
}

DWORD CHostDevMode::SetDuplex(DWORD id, const void* data, DWORD size) {
    if (!data || size < sizeof(DuplexData)) return sizeof(DuplexData);
    StoredDuplex(id) = ReadRecord<DuplexData>(data);
    if (id == GetDuplexFeatureId()) CDevMode::SetFeatureData(id, data, size);
    return sizeof(DuplexData);
}

void CHostDevMode::SetDuplexUnit(WORD unit) {
    const DWORD before = GetDuplexFeatureId();
    PutRecord(unit, GetPrivatePart() + kPrivateLayout.blocks[kFeatureDuplexUnit].offset);
    const DWORD now = GetDuplexFeatureId();
    if (now != before) CDevMode::SetFeatureData(now, &StoredDuplex(now), sizeof(DuplexData));
}

// --- Blocks made of others, or of any length ---

DWORD CHostDevMode::GetPreviewDevice(void* buffer, DWORD size) {
    if (!buffer || size < sizeof(PreviewDeviceData)) return sizeof(PreviewDeviceData);
    return PutRecord(PreviewDeviceData{Value(kFeaturePaperSource), Value(kFeatureOutputBin)},
                     buffer);
}

DWORD CHostDevMode::SetPreviewDevice(const void* data, DWORD size) {
    if (!data || size < sizeof(PreviewDeviceData)) return 0;
    const auto device = ReadRecord<PreviewDeviceData>(data);
    SetFeatureData(kFeaturePaperSource, &device.Source, sizeof(device.Source));
    SetFeatureData(kFeatureOutputBin, &device.OutputBin, sizeof(device.OutputBin));
    return sizeof(device);
}

// An empty table is a value too, which can take the place of another: it is its last zero alone.
DWORD CHostDevMode::GetFontTable(void* buffer, DWORD size) {
    const DWORD length = std::clamp<DWORD>(Head()->FontTableSize, sizeof(WCHAR), kLongestFontTable);
    if (buffer && size >= length)
        std::memcpy(buffer,
                    GetPrivatePart() + kPrivateLayout.blocks[kFeatureSubstitutionTable].offset,
                    length);
    return length;
}

// A cut table would map fonts to parts of names, so one that is too long isn't taken at all.
DWORD CHostDevMode::SetFontTable(const void* data, DWORD size) {
    if (!data || size > kLongestFontTable) return 0;
    BYTE* table = GetPrivatePart() + kPrivateLayout.blocks[kFeatureSubstitutionTable].offset;
    std::memcpy(table, data, size);
    std::fill(table + size, table + kLongestFontTable, BYTE{0});
    Head()->FontTableSize = static_cast<WORD>(size);
    return size;
}
