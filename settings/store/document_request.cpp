/*
 * Finds the settings that a property sheet starts from and hands finished settings back.
 * GetDocumentDevMode fills one holder in steps, and the printer's settings and the defaults are
 * fetched only while it is still empty; the caller's public fields and the corrections come last,
 * on whatever was found. PrinterInfo2Buffer supplies the printer's DEVMODE for the middle step.
 * ReportDocumentPropertySheets logs the same header at both ends of its life, so the second entry
 * shows what changed in between.
 */
#include "settings/store/document_request.h"

#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/last_error.h"
#include "printer/printer_info.h"
#include "settings/store/program_fields.h"

namespace {

// In the order of the log line.
constexpr struct {
    DWORD bit;
    LPCWSTR name;
} kModeNames[] = {
    {DM_ADVANCED, u" DM_ADVANCED |"},      {DM_IN_BUFFER, u" DM_IN_BUFFER |"},
    {DM_IN_PROMPT, u" DM_IN_PROMPT |"},    {DM_NOPERMISSION, u" DM_NOPERMISSION |"},
    {DM_OUT_BUFFER, u" DM_OUT_BUFFER |"},  {DM_USER_DEFAULT, u" DM_USER_DEFAULT |"},
    {DM_OUT_DEFAULT, u" DM_OUT_DEFAULT "},
};

// Joins the names of the set bits and drops a bar left at the end: DM_IN_BUFFER with DM_OUT_BUFFER
// gives "( DM_IN_BUFFER | DM_OUT_BUFFER )". Bits without a row are not named.
std::u16string DescribeMode(DWORD mode) {
    if (mode == 0) return {};
    std::u16string names;
    for (const auto& row : kModeNames)
        if (mode & row.bit) names += row.name;
    if (names.ends_with(u'|')) names.pop_back();
    return u"(" + names + u")";
}

void ReportHeader(LPCWSTR label, const DOCUMENTPROPERTYHEADER& header) {
    if (!IsLogOn()) return;
    LogLine(
        u"%s\n\tpszPrinterName: \"%s\"\n\tfMode:          %d %s\n\thPrinter:       0x%.8p\n"
        u"\tpdmIn:          0x%.8p\n\tpdmOut:         0x%.8p\n\tcbOut:          %d\n",
        label, header.pszPrinterName, header.fMode, DescribeMode(header.fMode), header.hPrinter,
        header.pdmIn, header.pdmOut, header.cbOut);
}

}  // namespace

bool GetDocumentDevMode(IConfigurator* configurator, HANDLE printer, CDevModeHolder* holder,
                        const DEVMODEW* input, DWORD mode, bool* fromNonDefault) {
    if (!holder || !fromNonDefault) {
        SetLastError(ERROR_INVALID_DATA);
        return false;
    }
    *fromNonDefault = true;
    const bool claimsInput = (mode & DM_IN_BUFFER) != 0;
    // Who says that he gives settings, and gives none, gets the printer's defaults.
    if (claimsInput) holder->Attach(AcquireDevMode(configurator, input, true));
    // Must be worked out before the printer's settings fill the holder, because the empty holder
    // is the sign that the input was not taken as whole settings.
    const bool isPublicOnly = claimsInput && !*holder && input && input->dmSize == sizeof(DEVMODEW);

    if (!*holder) {
        PrinterInfo2Buffer info;
        info.Load(printer);
        if (info.Get()) holder->Attach(AcquireDevMode(configurator, info.Get()->pDevMode, false));
    }
    if (!*holder) {
        *fromNonDefault = false;
        holder->Attach(AcquireDefaultDevMode(configurator));
    }
    if (!*holder) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return false;
    }

    if (isPublicOnly && holder->Get()->GetDevModePtr()) {
        LayPublicFieldsOver(configurator, holder->Get(), *input);
        *fromNonDefault = true;  // what is laid over defaults may not go with them
        ApplyDevModeData(configurator, holder->Get(), false);
    }
    if (*fromNonDefault) CorrectPublicFields(configurator, holder->Get());
    return true;
}

// Callers may leave cbOut 0; then the size words of their buffer tell its room.
bool CopyToCaller(IDevMode* settings, const DOCUMENTPROPERTYHEADER& header) {
    if ((header.fMode & DM_OUT_BUFFER) == 0 || !header.pdmOut) return false;
    // With cbOut 0, a dmSize of 220 and a dmDriverExtra of 1000 make a room of 1220 bytes.
    const DWORD room = header.cbOut != 0
                           ? header.cbOut
                           : DWORD{header.pdmOut->dmSize} + header.pdmOut->dmDriverExtra;
    const DWORD copied = settings->GetDevMode(header.pdmOut, room);
    // The store's GetDevMode returns the size it needs even when it copies nothing, so a result
    // above the room means that the buffer was too small.
    return copied != 0 && copied <= room;
}

void PrinterInfo2Buffer::Load(HANDLE printer) {
    if (!m_buffer) m_buffer = ReadPrinterInfo(printer, 2);
}

// Keeps only the pointer, so the header must outlive this object. A null header logs nothing.
ReportDocumentPropertySheets::ReportDocumentPropertySheets(const DOCUMENTPROPERTYHEADER* header)
    : m_header(header) {
    if (m_header) ReportHeader(u"In:", *m_header);
}

ReportDocumentPropertySheets::~ReportDocumentPropertySheets() {
    if (m_header) ReportHeader(u"Out:", *m_header);
}
