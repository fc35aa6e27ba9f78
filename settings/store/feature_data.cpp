// Features as blocks of data, and whole DEVMODEs in and out.
//
// Here are the features that live in public fields, those kept beside the DEVMODE, and eco
// printing, which is made of other features. The host's class keeps all others.
#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/dev_mode_services.h"
#include "settings/store/dev_mode_store.h"
#include "settings/store/public_fields.h"

namespace {

// dmColor and dmDuplex count from 1.
constexpr SHORT kSimplex = 1;

constexpr DWORD kIcmBits = DM_ICMMETHOD | DM_ICMINTENT;

// A setting without ICM still says what the system would take.
constexpr DWORD kUsualIcmMethod = 1;
constexpr DWORD kUsualIcmIntent = kIntentPerceptual;

constexpr DWORD kTextUnit = sizeof(WCHAR);

// Blocks may come from anywhere, and so stand at odd addresses.
template <class Record>
Record ReadRecord(const void* data) {
    Record record;
    std::memcpy(&record, data, sizeof(record));
    return record;
}

// Undoes the count from 1: a dmDuplex of 1 is off and 2 becomes mode 1. Zero, negative values and
// those past the short edge also read as off.
WORD ModeOf(SHORT duplex) {
    return duplex > kSimplex && duplex <= kSimplex + kDuplexShortEdge
               ? static_cast<WORD>(duplex - kSimplex)
               : WORD{kDuplexOff};
}

// Every part of the answer is a word at its place in the block; the rest of it stays the caller's.
void PutWord(void* block, std::size_t offset, DWORD value) {
    // Only the low 16 bits of the value reach the block.
    const WORD word = static_cast<WORD>(value);
    std::memcpy(static_cast<BYTE*>(block) + offset, &word, sizeof(word));
}

DWORD ReadColorMatching(const DEVMODEW& devMode, void* buffer) {
    // The intent bit alone decides whether there is an answer. A missing method is filled in with
    // the usual one, and the block's Method is left as the caller had it.
    if ((devMode.dmFields & DM_ICMINTENT) == 0) return 0;
    const bool hasMethod = (devMode.dmFields & DM_ICMMETHOD) != 0;
    PutWord(buffer, offsetof(ColorMatchingData, Intent), devMode.dmICMIntent);
    PutWord(buffer, offsetof(ColorMatchingData, IcmMethod),
            hasMethod ? devMode.dmICMMethod : kUsualIcmMethod);
    return sizeof(ColorMatchingData);
}

// Programs ask for colour whatever the printer is.
DWORD ReadColorMode(const DEVMODEW& devMode, bool hasColor, void* buffer) {
    // Without a colour printer or the DM_COLOR bit the block still gets a Color of 0, but the
    // result 0 says that there is no setting. Otherwise a dmColor of 2 is given as 1.
    const bool known = hasColor && (devMode.dmFields & DM_COLOR) != 0;
    PutWord(buffer, offsetof(ColorModeData, Color), known ? devMode.dmColor - 1 : 0);
    return known ? sizeof(ColorModeData) : 0;
}

DWORD ReadDuplex(const DEVMODEW& devMode, void* buffer) {
    if ((devMode.dmFields & DM_DUPLEX) == 0) return 0;
    PutWord(buffer, offsetof(DuplexData, Mode), ModeOf(devMode.dmDuplex));
    return sizeof(DuplexData);
}

DWORD ReadPaperSize(const DEVMODEW& devMode, void* buffer) {
    // A paper is known by its number or by both measures together. Length or width alone is not
    // enough.
    constexpr DWORD measures = DM_PAPERLENGTH | DM_PAPERWIDTH;
    if ((devMode.dmFields & DM_PAPERSIZE) == 0 && (devMode.dmFields & measures) != measures)
        return 0;
    PaperSizeData paper{};
    paper.Value = static_cast<WORD>(devMode.dmPaperSize);
    paper.Length = static_cast<WORD>(devMode.dmPaperLength);
    paper.Width = static_cast<WORD>(devMode.dmPaperWidth);
    SetFieldText(paper.Name, FieldText(devMode.dmFormName));
    // Stops before Inch, so the caller's bytes from there on stay as they were, although the
    // returned size is that of the whole block.
    std::memcpy(buffer, &paper, offsetof(PaperSizeData, Inch));
    return sizeof(PaperSizeData);
}

void WriteColorMatching(DEVMODEW& devMode, const void* data) {
    const auto matching = ReadRecord<ColorMatchingData>(data);
    const bool icm = matching.Method == kMatchingIcm;
    // Both bits are set with or without ICM, so a later ReadColorMatching finds the intent and the
    // method.
    devMode.dmFields |= kIcmBits;
    devMode.dmICMMethod = icm ? DWORD{matching.IcmMethod} : kUsualIcmMethod;
    devMode.dmICMIntent = icm ? DWORD{matching.Intent} : kUsualIcmIntent;
}

void WriteDuplex(DEVMODEW& devMode, const void* data) {
    // The reverse of ModeOf: mode 1 is stored as 2. A mode past the short edge is stored as off,
    // so no value outside the known ones gets into dmDuplex.
    const WORD mode = ReadRecord<DuplexData>(data).Mode;
    devMode.dmFields |= DM_DUPLEX;
    devMode.dmDuplex =
        static_cast<SHORT>(kSimplex + (mode <= kDuplexShortEdge ? mode : WORD{kDuplexOff}));
}

void WritePaperSize(DEVMODEW& devMode, const void* data) {
    const auto paper = ReadRecord<PaperSizeData>(data);
    devMode.dmFields |= kPaperBits;
    devMode.dmPaperSize = static_cast<SHORT>(paper.Value);
    devMode.dmPaperLength = static_cast<SHORT>(paper.Length);
    devMode.dmPaperWidth = static_cast<SHORT>(paper.Width);
    SetFieldText(devMode.dmFormName, FieldText(paper.Name));
}

// Returns the full length whether or not it copied, so a caller can ask with a null buffer first
// and then come back with enough room. An empty vector may have a null data pointer, hence the
// test of the length.
DWORD ReadBytes(const void* bytes, std::size_t length, void* buffer, DWORD size) {
    if (buffer && size >= length && length > 0) std::memcpy(buffer, bytes, length);
    return static_cast<DWORD>(length);
}

// Tells which features are kept in public fields or made up here; 0 stands for all others.
// GetFeatureData and SetFeatureData rely on it: their default branches use the result of
// FindPublicField without a test, because an id without a field has already left with 0. A new
// case here therefore needs its own case in both of them.
DWORD SizeOfBlock(DWORD id) {
    switch (id) {
        case kFeatureAdjustmentColorMatching:
            return sizeof(ColorMatchingData);
        case kFeatureColorMode:
            return sizeof(ColorModeData);
        case kFeatureDuplex:
        case kFeatureDuplexManual:
            return sizeof(DuplexData);
        case kFeaturePaperSize:
            return sizeof(PaperSizeData);
        case kFeatureEcoPrinting:
            return sizeof(EcoPrintingData);
        default:
            return FindPublicField(id) ? sizeof(WORD) : 0;
    }
}

}  // namespace

// --- One feature ---

DWORD CDevModeStore::GetFeatureData(DWORD id, void* buffer, DWORD size) {
    if (!m_devMode) return 0;
    if (id == kFeatureAdvancedTrayOptions)
        return ReadBytes(m_trayOptions.data(), m_trayOptions.size(), buffer, size);
    if (id == kFeatureXLDPrinterModel)
        return ReadBytes(m_modelName.data(), m_modelName.size() * kTextUnit, buffer, size);

    const DWORD needed = SizeOfBlock(id);
    if (needed == 0) return 0;
    // A question for the size doesn't look at dmFields. A feature may thus name its size here and
    // still return 0 when it is read, because its bit is not set.
    if (!buffer || size < needed) return needed;
    switch (id) {
        case kFeatureAdjustmentColorMatching:
            return ReadColorMatching(*m_devMode, buffer);
        case kFeatureColorMode:
            return ReadColorMode(*m_devMode, HasFeature(kFeatureColorMode), buffer);
        case kFeatureDuplex:
        case kFeatureDuplexManual:
            return ReadDuplex(*m_devMode, buffer);
        case kFeaturePaperSize:
            return ReadPaperSize(*m_devMode, buffer);
        case kFeatureEcoPrinting:
            ReadEcoPrinting(buffer);
            return needed;
        default: {
            const PublicField* field = FindPublicField(id);
            if ((m_devMode->dmFields & field->bit) == 0) return 0;
            // Public fields are handed out as one word, also where the field itself is wider; then
            // this is its low half.
            std::memcpy(buffer, m_buffer.get() + field->offset, sizeof(WORD));
            return needed;
        }
    }
}

DWORD CDevModeStore::SetFeatureData(DWORD id, const void* data, DWORD size) {
    if (!m_devMode) return 0;
    if (id == kFeatureAdvancedTrayOptions) return WriteAdvancedTrayOptions(data, size);
    if (id == kFeatureXLDPrinterModel) {
        // Counts whole characters, so 7 bytes give 3 and the odd byte is dropped. Null data
        // empties the name.
        m_modelName.resize(data ? size / kTextUnit : 0);
        if (data) std::memcpy(m_modelName.data(), data, m_modelName.size() * kTextUnit);
        return size;
    }

    const DWORD needed = SizeOfBlock(id);
    if (needed == 0) return 0;
    // Nothing is written in this case. The caller sees it only by comparing the result with the
    // size that he passed.
    if (!data || size < needed) return needed;
    switch (id) {
        case kFeatureAdjustmentColorMatching:
            WriteColorMatching(*m_devMode, data);
            break;
        case kFeatureColorMode:
            WriteColorMode(ReadRecord<ColorModeData>(data).Color);
            break;
        case kFeatureDuplex:
        case kFeatureDuplexManual:
            WriteDuplex(*m_devMode, data);
            break;
        case kFeaturePaperSize:
            WritePaperSize(*m_devMode, data);
            break;
        case kFeatureEcoPrinting:
            WriteEcoPrinting(ReadRecord<EcoPrintingData>(data));
            break;
        default: {
            const PublicField* field = FindPublicField(id);
            // Widened to a DWORD so that a field of four bytes can be filled from it: the word 5
            // is stored as 5 with a zero upper half, and a field of two bytes takes just the low
            // word.
            const DWORD value = ReadRecord<WORD>(data);
            std::memcpy(m_buffer.get() + field->offset, &value, field->size);
            m_devMode->dmFields |= field->bit;
        }
    }
    return needed;
}

// A job that must print in gray, or a printer without colour, says nothing of colour.
void CDevModeStore::WriteColorMode(WORD color) {
    // The bit goes first, so that each way out that doesn't set it again leaves the DEVMODE
    // without a word on colour.
    m_devMode->dmFields &= ~DM_COLOR;
    if (!HasFeature(kFeatureColorMode)) return;
    // Color 0 is stored as 1 and Color 1 as 2. The value is kept even when the job must print in
    // gray; only the missing bit then makes ReadColorMode answer 0.
    m_devMode->dmColor = static_cast<SHORT>(color + 1);
    if (Value(kFeatureGrayscaleAlways) == 0) m_devMode->dmFields |= DM_COLOR;
}

// --- Tray options ---

DWORD CDevModeStore::WriteAdvancedTrayOptions(const void* data, DWORD size) {
    const WORD length = data ? static_cast<WORD>(size) : WORD{0};  // the size is stored as a word
    const auto* bytes = static_cast<const BYTE*>(data);
    // With null data both ends of the range are null, which empties the list.
    m_trayOptions.assign(bytes, bytes + length);
    return length;
}

// Returns the first entry for the source, or null. The pointer leads into m_trayOptions itself, so
// changes through it change the settings, and it must not be used after the list is written again
// or SetDevMode has cleared it.
AdvancedTrayOptionEntry* CDevModeStore::FindAdvancedTrayOption(WORD paperSource) {
    auto* entries = reinterpret_cast<AdvancedTrayOptionEntry*>(m_trayOptions.data());
    // The division rounds down, so bytes at the end that don't make a whole entry are not looked
    // at.
    auto* end = entries + m_trayOptions.size() / sizeof(AdvancedTrayOptionEntry);
    const auto found = std::find_if(
        entries, end, [paperSource](const auto& entry) { return entry.Source == paperSource; });
    return found == end ? nullptr : found;
}

// --- Eco printing: the settings that it imposes are the ordinary ones ---

void CDevModeStore::ReadEcoPrinting(void* buffer) {
    // Starts from what the caller's block holds, so a part for which GetFeatureData has no answer
    // keeps the caller's value.
    auto eco = ReadRecord<EcoPrintingData>(buffer);
    GetFeatureData(kFeatureDuplex, &eco.Duplex, sizeof(eco.Duplex));
    GetFeatureData(kFeatureLayoutOptions, &eco.Layout, sizeof(eco.Layout));
    // The index has a meaning only for the n-up layout; another type could carry an old one along.
    if (eco.Layout.Type != kLayoutNup) eco.Layout.PagesPerSideIndex = 0;
    GetFeatureData(kFeatureTonerSave, &eco.TonerSave, sizeof(eco.TonerSave));
    GetFeatureData(kFeatureSkipBlankPages, &eco.SkipBlankPages, sizeof(eco.SkipBlankPages));
    eco.ColorMode = Value(kFeatureColorMode);
    eco.Quality = Value(kFeatureQuality);
    std::memcpy(buffer, &eco, sizeof(eco));
}

// Takes the block by value, because the poster fields are replaced before it is written. Parts
// that eco printing doesn't control are passed over, so the user's own settings for them stay.
void CDevModeStore::WriteEcoPrinting(EcoPrintingData eco) {
    if (IsEcoControlledFeature(kFeatureDuplex)) WriteBlock(this, kFeatureDuplex, eco.Duplex);
    if (IsEcoControlledFeature(kFeatureSkipBlankPages))
        WriteBlock(this, kFeatureSkipBlankPages, eco.SkipBlankPages);
    if (IsEcoControlledFeature(kFeatureTonerSave))
        WriteBlock(this, kFeatureTonerSave, eco.TonerSave);
    if (IsEcoControlledFeature(kFeatureColorMode)) {
        // Eco printing holds just one word of this block, so the present block is read first and
        // its other fields go back as they were. Quality is done the same way.
        auto color = ReadBlock<ColorModeData>(this, kFeatureColorMode);
        color.Color = eco.ColorMode;
        WriteBlock(this, kFeatureColorMode, color);
    }
    if (IsEcoControlledFeature(kFeatureQuality)) {
        auto quality = ReadBlock<QualityData>(this, kFeatureQuality);
        quality.Quality = eco.Quality;
        WriteBlock(this, kFeatureQuality, quality);
    }
    if (IsEcoControlledFeature(kFeatureLayoutOptions)) {
        // Eco printing knows no posters.
        const auto layout = ReadBlock<LayoutOptionsData>(this, kFeatureLayoutOptions);
        // Taken from the present layout, since the whole block is written and would otherwise
        // overwrite them with the caller's values.
        eco.Layout.PosterIndex = layout.PosterIndex;
        eco.Layout.PosterOverlap = layout.PosterOverlap;
        WriteBlock(this, kFeatureLayoutOptions, eco.Layout);
    }
}

// --- The whole DEVMODE ---

DWORD CDevModeStore::GetDevMode(DEVMODEW* buffer, DWORD size) {
    if (!m_devMode) return 0;
    const DWORD needed = GetSize();
    // Copies all or nothing. The size needed is returned either way, so callers must compare it
    // with their room to know whether they got anything.
    if (buffer && size >= needed) std::memcpy(buffer, m_devMode, needed);
    return needed;
}

// The buffer never shrinks: behind a smaller DEVMODE, an older driver's or an application's, the
// private part is filled with zeros.
DWORD CDevModeStore::SetDevMode(const DEVMODEW* devMode) {
    if (!devMode) return 0;
    const DWORD length = DWORD{devMode->dmSize} + devMode->dmDriverExtra;
    DWORD room = GetSize();
    // The tray options belong to the settings being replaced. They go even if the allocation below
    // fails, and whoever wants to keep them must set them again afterwards, as CopyFrom does.
    m_trayOptions.clear();
    if (!m_devMode || room < length) {
        // The size required for this DEVMODE may be less than what it brings, and the copy below
        // needs room for all of it.
        room = std::max(GetRequiredSize(devMode), length);
        if (!AllocDevModeBuffer(room)) return 0;
    }
    // Unlike memcpy, this allows the source to overlap the store's own buffer.
    std::memmove(m_buffer.get(), devMode, length);
    if (room > length) {
        std::fill(m_buffer.get() + length, m_buffer.get() + room, BYTE{0});
        // Makes the sizes in the DEVMODE cover the whole buffer again. With a room of 1500, a
        // dmSize of 220 and an extra of 1000, the last 280 bytes are zeroed and the extra becomes
        // 1280.
        m_devMode->dmDriverExtra = static_cast<WORD>(room - m_devMode->dmSize);
    }
    // Has to follow the copy, because the private part begins after dmSize bytes and the new
    // DEVMODE may have another dmSize.
    LocatePrivatePart();
    return length;
}

DWORD CDevModeStore::CopyFrom(IDevMode* source) {
    // Comes first, because SetDevMode clears the tray options that the loop then brings over. The
    // loop runs even when nothing was copied here, and the result speaks of the DEVMODE alone.
    const DWORD copied = SetDevMode(source->GetDevModePtr());
    for (const DWORD id :
         {kFeatureAdvancedTrayOptions, kFeatureXLDPrinterModel, kFeatureXLDPrinterModelAutoSelect})
        CopyFeatureData(id, this, source);
    return copied;
}
