// Where two DEVMODEs differ, for the log, and whether an overlay was made for this paper.
#include <cstring>

#include "blocks/watermark_blocks.h"
#include "core/arrays.h"
#include "core/log.h"
#include "settings/store/dev_mode_store.h"

namespace {

// How the bytes of a field are read. It must match the field's real width and sign, since
// ReadNumber goes by this and not by the type in DEVMODEW.
enum class Kind : BYTE { kText, kWord, kShort, kDword };

struct ReportedField {
    LPCWSTR label;
    WORD offset;
    Kind kind;
};

#define DEVMODE_FIELD(name) u"DEVMODE::" #name, offsetof(DEVMODEW, name)

// The report follows this order. Only public fields stand here, so a difference in the private
// part shows up at most through dmDriverExtra.
constexpr ReportedField kFields[] = {
    {DEVMODE_FIELD(dmDeviceName), Kind::kText},
    {DEVMODE_FIELD(dmSpecVersion), Kind::kWord},
    {DEVMODE_FIELD(dmDriverVersion), Kind::kWord},
    {DEVMODE_FIELD(dmSize), Kind::kWord},
    {DEVMODE_FIELD(dmDriverExtra), Kind::kWord},
    {DEVMODE_FIELD(dmFields), Kind::kDword},
    {DEVMODE_FIELD(dmOrientation), Kind::kShort},
    {DEVMODE_FIELD(dmPaperSize), Kind::kShort},
    {DEVMODE_FIELD(dmPaperLength), Kind::kShort},
    {DEVMODE_FIELD(dmPaperWidth), Kind::kShort},
    {DEVMODE_FIELD(dmScale), Kind::kShort},
    {DEVMODE_FIELD(dmCopies), Kind::kShort},
    {DEVMODE_FIELD(dmDefaultSource), Kind::kShort},
    {DEVMODE_FIELD(dmPrintQuality), Kind::kShort},
    {DEVMODE_FIELD(dmColor), Kind::kShort},
    {DEVMODE_FIELD(dmDuplex), Kind::kShort},
    {DEVMODE_FIELD(dmYResolution), Kind::kShort},
    {DEVMODE_FIELD(dmTTOption), Kind::kShort},
    {DEVMODE_FIELD(dmCollate), Kind::kShort},
    {DEVMODE_FIELD(dmFormName), Kind::kText},
    {DEVMODE_FIELD(dmLogPixels), Kind::kWord},
    {DEVMODE_FIELD(dmBitsPerPel), Kind::kDword},
    {DEVMODE_FIELD(dmPelsWidth), Kind::kDword},
    {DEVMODE_FIELD(dmPelsHeight), Kind::kDword},
    {DEVMODE_FIELD(dmNup), Kind::kDword},
    {DEVMODE_FIELD(dmDisplayFrequency), Kind::kDword},
    {DEVMODE_FIELD(dmICMMethod), Kind::kDword},
    {DEVMODE_FIELD(dmICMIntent), Kind::kDword},
    {DEVMODE_FIELD(dmMediaType), Kind::kDword},
    {DEVMODE_FIELD(dmDitherType), Kind::kDword},
    {DEVMODE_FIELD(dmReserved1), Kind::kDword},
    {DEVMODE_FIELD(dmReserved2), Kind::kDword},
    {DEVMODE_FIELD(dmPanningWidth), Kind::kDword},
    {DEVMODE_FIELD(dmPanningHeight), Kind::kDword},
};

#undef DEVMODE_FIELD

constexpr DWORD kRoomForLine = 128;
// With less room than this, a changed number leaves no trace at all, not even a dot.
constexpr DWORD kRoomForMark = 3;

template <class Number>
LONG ReadNumber(const void* field) {
    // Number decides the sign: the bytes FF FF give -1 as a SHORT and 65535 as a WORD. The copy
    // makes no demand on the address.
    Number number;
    std::memcpy(&number, field, sizeof(number));
    return static_cast<LONG>(number);
}

LONG ReadNumber(const void* field, Kind kind) {
    if (kind == Kind::kShort) return ReadNumber<SHORT>(field);
    // A DWORD is read as signed, so 0x80000000 shows as a negative decimal, but its hexadecimal
    // form and the comparison are not affected.
    return kind == Kind::kWord ? ReadNumber<WORD>(field) : ReadNumber<LONG>(field);
}

// A report that runs out of room marks each further difference with a dot.
DWORD FormatNumberChange(LONG before, LONG after, LPCWSTR label, LPWSTR buffer, DWORD room) {
    if (before == after || room < kRoomForMark) return 0;
    // If dmCopies goes from 1 to 2, the line is "DEVMODE::dmCopies: 1 (0x1) -> 2 (0x2)". A room of
    // exactly 128 already gives the dot.
    const std::u16string line = room > kRoomForLine ? Format(u"%s: %d (0x%x) -> %d (0x%x)\n", label,
                                                             before, before, after, after)
                                                    : std::u16string(u".");
    CopyText(buffer, room, line);
    // The closing zero is not counted, so the next entry starts on top of it and the report stays
    // one text.
    return static_cast<DWORD>(line.size());
}

// Returns the number of characters added, 0 for equal fields. Text fields are measured by the
// device name's length, which fits dmFormName too because both arrays hold 32 characters.
DWORD FormatFieldChange(const ReportedField& field, const DEVMODEW& before, const DEVMODEW& after,
                        LPWSTR buffer, DWORD room) {
    const void* first = reinterpret_cast<const BYTE*>(&before) + field.offset;
    const void* second = reinterpret_cast<const BYTE*>(&after) + field.offset;
    if (field.kind != Kind::kText)
        return FormatNumberChange(ReadNumber(first, field.kind), ReadNumber(second, field.kind),
                                  field.label, buffer, room);

    // Texts may also differ behind their end.
    const DWORD written =
        FormatStringChange(static_cast<LPCWSTR>(first), static_cast<LPCWSTR>(second), CCHDEVICENAME,
                           field.label, buffer, room);
    return written + FormatBinaryChange(first, second, sizeof(DEVMODEW::dmDeviceName), field.label,
                                        buffer + written, room - written);
}

}  // namespace

// The other DEVMODE is the state before and the store's own the state after. The return value is
// the length of the report.
DWORD CDevModeStore::CompareDevMode(const DEVMODEW* other, LPWSTR text, DWORD room) {
    if (room == 0) return 0;
    // Done before the other tests, so the caller has a valid empty text even when there is nothing
    // to compare.
    text[0] = 0;
    if (!other || !GetDevModePtr()) return 0;
    DWORD length = 0;
    // Each field gets only what its predecessors left of the buffer. This holds as long as no
    // formatter returns more than the room it was given.
    for (const ReportedField& field : kFields)
        length += FormatFieldChange(field, *other, *GetDevModePtr(), text + length, room - length);
    return length;
}

// True when paper size, orientation and print quality all match the overlay's header. The store
// must hold a DEVMODE and the header must not be null; only the list may be left out.
bool CDevModeStore::ComparePaperFields(const OverlayFileHeader* header, FeatureIdList* differing) {
    const DEVMODEW& settings = *GetDevModePtr();
    const struct {
        bool differs;
        CapabilityType feature;
    } fields[] = {
        {settings.dmPaperSize != header->PaperSize, kFeaturePaperSize},
        {settings.dmOrientation != header->Orientation, kFeatureOrientation},
        {settings.dmPrintQuality != header->PrintQuality, kFeatureQuality},
    };
    // Emptied first, so that entries from an earlier comparison don't remain when everything
    // matches.
    if (differing) differing->RemoveAll();
    bool equal = true;
    for (const auto& field : fields) {
        // The loop doesn't stop at the first difference, because the list has to name each feature
        // that differs.
        if (!field.differs) continue;
        equal = false;
        if (differing) differing->Add(field.feature);
    }
    return equal;
}
