/*
 * Converts between the driver's settings and print-schema documents, and checks, corrects or
 * describes such documents for one printer. Each operation first locks and loads the printer's
 * configurator. Those that need settings then acquire the defaults and, on top of them, a settings
 * object that falls back on them. A ticket is read into that object, which is validated
 * afterwards, and documents are written from it. Nothing is kept from one call to the next.
 */
#include "printticket/ticket_core.h"

#include "core/configurator_lock.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/last_error.h"
#include "platform/machine/memory.h"
#include "printer/model_records.h"
#include "printticket/ps_document.h"
#include "printticket/ticket_document.h"
#include "printticket/ticket_walk.h"
#include "settings/store/document_request.h"
#include "settings/store/program_fields.h"

namespace {

// Both values have the top bit set, so callers that test with FAILED see them as failures.
constexpr HRESULT kNoPrintTicket = ResultCode(0x80040003);
constexpr HRESULT kNoSettings = ResultCode(0xFFFFFFFF);

// The printer's configurator, locked and loaded while an operation runs.
class LockedPrinter {
public:
    // Without a configurator Load isn't called and the object tests as false, so callers have to
    // test it before they use Get.
    explicit LockedPrinter(HANDLE printer)
        : m_configurator(FindConfigurator(printer, nullptr)),
          m_lock(m_configurator, printer, nullptr),
          m_isLoaded(m_configurator && m_configurator->Load()) {}

    explicit operator bool() const { return m_isLoaded; }
    IConfigurator* Get() const { return m_configurator; }

private:
    // Members are initialised in this order: the lock needs the configurator, and Load has to run
    // under the lock. Operations declare this object before their settings and parsers, which are
    // therefore destroyed while the lock is still held.
    IConfigurator* m_configurator;
    CConfiguratorLock m_lock;
    bool m_isLoaded;
};

// Sets the thread's last error as well as returning the result, which differs between the
// operations.
HRESULT FailWithoutSettings(HRESULT result) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return result;
}

// Empty: the driver's common one.
std::u16string GetPrivateNamespace(IConfigurator* configurator) {
    if (IsPrivateNamespaceOff(configurator)) return {};
    const ConfigElement* element = configurator->GetFeatureNode(kFeatureDriverInfo);
    return element ? element->GetTextAttribute(u"PSPRIVATENS") : std::u16string();
}

// Settings that fall back on the defaults, which must outlive them.
CDevModeHolder AcquireSettings(const LockedPrinter& printer, const DEVMODEW* devMode,
                               bool useDefault, const CDevModeHolder& defaults) {
    // The defaults are only lent to the settings here. Callers declare them first, so that they
    // are destroyed last.
    CDevModeHolder settings(AcquireDevMode(printer.Get(), devMode, useDefault));
    if (!settings) return settings;
    settings->SetDefaultDevMode(defaults.Get());
    CorrectPublicFields(printer.Get(), settings.Get(), CustomPapers::kKept);
    return settings;
}

}  // namespace

HRESULT CPrintTicketCore::PSConvertDevModeToPrintTicket(HANDLE printer, DWORD size,
                                                        const DEVMODEW* devMode,
                                                        IXMLDOMDocument2* ticket) {
    const Logger logger(
        u"long __cdecl CPrintTicketCore::PSConvertDevModeToPrintTicket(void *,unsigned long,"
        u"struct _devicemodeW *,struct IXMLDOMDocument2 *)");
    if (!ticket || !devMode || size == 0) return E_INVALIDARG;
    const LockedPrinter configurator(printer);
    if (!configurator) return E_OUTOFMEMORY;
    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator.Get()));
    if (!defaults) return FailWithoutSettings(E_FAIL);
    // The size is compared first, so CheckDevModeBytes only sees a buffer that is said to be at
    // least as long as this printer's defaults. Longer input passes this test.
    if (size < defaults->GetSize() || !CheckDevModeBytes(devMode, size)) return E_INVALIDARG;
    const CDevModeHolder source = AcquireSettings(configurator, devMode, true, defaults);
    if (!source) return FailWithoutSettings(E_FAIL);
    source->ValidateDevMode(true);

    CPSParser document(GetPrivateNamespace(configurator.Get()));
    // The parser works on the caller's own document, so the result needs no copying back.
    document.Attach(ticket);
    return WritePrintTicketFeatures(configurator.Get(), source.Get(), document);
}

HRESULT CPrintTicketCore::PSConvertPrintTicketToDevMode(HANDLE printer, IXMLDOMDocument2* ticket,
                                                        DWORD inputSize, const DEVMODEW* input,
                                                        DWORD* outputSize, DEVMODEW** output) {
    const Logger logger(
        u"long __cdecl CPrintTicketCore::PSConvertPrintTicketToDevMode(void *,struct "
        u"IXMLDOMDocument2 *,unsigned long,struct _devicemodeW *,unsigned long *,struct "
        u"_devicemodeW **)");
    // Cleared before any check, so that every failure leaves the caller with no buffer and a size
    // of 0. Either pointer can still be null at this point.
    if (outputSize) *outputSize = 0;
    if (output) *output = nullptr;
    if (!ticket || !input || inputSize == 0 || !outputSize || !output) return E_INVALIDARG;
    const LockedPrinter configurator(printer);
    if (!configurator) return E_OUTOFMEMORY;
    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator.Get()));
    if (!defaults) return FailWithoutSettings(kNoSettings);
    if (inputSize < defaults->GetSize() || !CheckDevModeBytes(input, inputSize))
        return E_INVALIDARG;
    const CDevModeHolder settings = AcquireSettings(configurator, input, true, defaults);
    if (!settings) return FailWithoutSettings(kNoSettings);

    CPSParser document(GetPrivateNamespace(configurator.Get()));
    document.Attach(ticket);
    document.DeclareNamespaces();
    // The input settings are the starting point and the ticket is read over them. Validation has
    // to follow, because values from the two sources can be at odds with each other.
    ReadPrintTicketFeatures(configurator.Get(), document, settings.Get());
    settings->ValidateDevMode(true);

    // The input can be longer than the defaults.
    const DWORD size = settings->GetSize();
    // The buffer comes from the COM allocator because it passes to the caller, who frees it with
    // CoTaskMemFree.
    auto* buffer = static_cast<DEVMODEW*>(CoTaskMemAlloc(size));
    if (!buffer) return E_OUTOFMEMORY;
    const DWORD copied = settings->GetDevMode(buffer, size);
    // Until the copy has succeeded the buffer belongs to this function, so it is freed here and
    // the outputs stay cleared.
    if (copied == 0 || copied > size) {
        CoTaskMemFree(buffer);
        return E_FAIL;
    }
    *output = buffer;
    *outputSize = copied;
    return S_OK;
}

HRESULT CPrintTicketCore::PSGetPrintCapabilities(HANDLE printer, IXMLDOMDocument2* ticket,
                                                 IXMLDOMDocument2** capabilities) {
    const Logger logger(
        u"long __cdecl CPrintTicketCore::PSGetPrintCapabilities(void *,struct IXMLDOMDocument2 *,"
        u"struct IXMLDOMDocument2 **)");
    const LockedPrinter configurator(printer);
    if (!configurator) return E_OUTOFMEMORY;
    if (!capabilities) return E_INVALIDARG;
    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator.Get()));
    if (!defaults) return FailWithoutSettings(kNoSettings);
    // The description starts from the printer's defaults, not from the settings of its queue.
    const CDevModeHolder settings =
        AcquireSettings(configurator, defaults->GetDevModePtr(), false, defaults);
    if (!settings) return FailWithoutSettings(kNoSettings);

    const std::u16string privateNamespace = GetPrivateNamespace(configurator.Get());
    // The ticket is optional. It changes the settings that the description depends on, while the
    // defaults stay as they are and are passed on separately.
    if (ticket) {
        CPSParser chosen(privateNamespace);
        chosen.Attach(ticket);
        ReadPrintTicketFeatures(configurator.Get(), chosen, settings.Get());
        settings->ValidateDevMode(true);
    }

    CPSParser document(privateNamespace);
    // The pointer is read as well as written: the caller must set it to null or to a document,
    // which is then filled.
    if (*capabilities) document.Attach(*capabilities);
    const HRESULT result =
        WritePrintCapabilities(configurator.Get(), defaults.Get(), settings.Get(), document);
    // Only a document begun here is handed over. Detach gives up its reference, which the caller
    // then has to release; after a failure the pointer stays null.
    if (SUCCEEDED(result) && !*capabilities) *capabilities = document.DetachDocument().Detach();
    return result;
}

HRESULT CPrintTicketCore::PSValidatePrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) {
    const Logger logger(
        u"long __cdecl CPrintTicketCore::PSValidatePrintTicket(void *,struct IXMLDOMDocument2 *)");
    if (!ticket) return E_INVALIDARG;
    const LockedPrinter configurator(printer);
    if (!configurator) return E_OUTOFMEMORY;
    const std::u16string privateNamespace = GetPrivateNamespace(configurator.Get());
    CPSParser document(privateNamespace);
    document.Attach(ticket);
    // A document with nothing to read is turned away before any settings are acquired.
    if (!HasPrintSchemaContent(document)) return kNoPrintTicket;

    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator.Get()));
    if (!defaults) return FailWithoutSettings(E_FAIL);
    // The queue's own settings are the first choice for whatever the ticket leaves open. If the
    // queue can't be loaded or its settings can't be acquired, the defaults take their place.
    PrinterInfo2Buffer queue;
    queue.Load(printer);
    CDevModeHolder settings;
    if (queue.Get())
        settings = AcquireSettings(configurator, queue.Get()->pDevMode, true, defaults);
    // The host doesn't take what another version of the driver left in the queue.
    if (!settings)
        settings = AcquireSettings(configurator, defaults->GetDevModePtr(), true, defaults);
    if (!settings) return FailWithoutSettings(E_FAIL);
    settings->ValidateDevMode(true);
    ReadPrintTicketFeatures(configurator.Get(), document, settings.Get(), TicketScope::Validation);
    settings->ValidateDevMode(true);

    // Whatever had to change is simply in the new ticket.
    CPSParser validated(privateNamespace);
    // The new ticket is written through a second parser, and CopyToDocument is reached only when
    // that writing has succeeded.
    validated.Attach(ticket, true);
    const HRESULT result = WritePrintTicketFeatures(configurator.Get(), settings.Get(), validated,
                                                    TicketScope::Validation);
    if (FAILED(result)) return result;
    return validated.CopyToDocument(ticket) ? S_PT_NO_CONFLICT : E_FAIL;
}

HRESULT CPrintTicketCore::PSCheckPrintTicket(HANDLE printer, IXMLDOMDocument2* ticket) {
    const Logger logger(
        u"long __cdecl CPrintTicketCore::PSCheckPrintTicket(void *,struct IXMLDOMDocument2 *)");
    if (!ticket) return E_INVALIDARG;
    const LockedPrinter configurator(printer);
    if (!configurator) return E_OUTOFMEMORY;
    // The printer is needed even for this short check, as its private namespace belongs to the
    // parser.
    CPSParser document(GetPrivateNamespace(configurator.Get()));
    document.Attach(ticket);
    return HasPrintSchemaContent(document) ? S_OK : kNoPrintTicket;
}
