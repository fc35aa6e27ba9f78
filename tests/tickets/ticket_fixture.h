// The sample printers, their settings, and documents as texts.
#pragma once

#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/automation/class_factory.h"
#include "platform/machine/memory.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/text_conversion.h"
#include "platform/xml/dom_interfaces.h"
#include "printticket/ticket_core.h"
#include "tests/support/host_fixture.h"

using Document = ComPtr<IXMLDOMDocument2>;
using Bytes = std::vector<BYTE>;

// CoCreateInstance hands over a reference of its own, so the pointer is adopted instead of being
// counted once more.
inline Document NewDocument() {
    Document document;
    void* made = nullptr;
    CoCreateInstance(CLSID_DOMDocument60, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                     &made);
    return Document::Adopt(static_cast<IXMLDOMDocument2*>(made));
}

// An empty document when the text can't be read.
inline Document LoadDocument(std::string_view xml) {
    const Document document = NewDocument();
    VARIANT_BOOL loaded = VARIANT_FALSE;
    // Nothing looks at the flag or the result here, so a text with a mistake in it shows up only
    // in what a test later finds in the document.
    document->loadXML(OwnedBstr(ToWide(xml)).Get(), &loaded);
    return document;
}

// A bare root element, which the conversions fill in place.
inline Document NewTicket() {
    return LoadDocument(
        "<psf:PrintTicket xmlns:psf='http://schemas.microsoft.com/windows/2003/08/printing/"
        "printschemaframework'/>");
}

inline std::string TextOf(const Document& document) {
    OwnedBstr text;
    document->get_xml(text.Receive());
    return ToUtf8(text.View());
}

// One of the sample printers, opened as the print system opens it.
class SamplePrinter {
public:
    // The printer is found in the host and kept by reference, so the name must be one that the
    // host has, and the host must outlive this object.
    SamplePrinter(CoreHost& host, LPCWSTR name) : configurator(*host.FindPrinter(name)) {
        OpenPrinterW(configurator.GetQueueName(), &handle, nullptr);
    }
    ~SamplePrinter() { ClosePrinter(handle); }
    // A copy would close the same handle twice.
    SamplePrinter(const SamplePrinter&) = delete;
    SamplePrinter& operator=(const SamplePrinter&) = delete;

    // Tests change one result and compare it with another, so two calls must not share a block.
    CDevModeHolder Defaults() { return CDevModeHolder(AcquireDefaultDevMode(&configurator)); }

    // Both through the entry points. The ticket says the defaults.
    Document MakeTicket(IPrintTicketCore& core, const Document& document = NewTicket()) {
        // The core writes into the document that it is given, and the same one is returned. A call
        // without a document gets a fresh ticket, as default arguments are evaluated anew at each
        // call.
        const CDevModeHolder defaults = Defaults();
        EXPECT_EQ(core.PSConvertDevModeToPrintTicket(handle, defaults->GetSize(),
                                                     defaults->GetDevModePtr(), document.Get()),
                  S_OK);
        return document;
    }
    Document MakeCapabilities(IPrintTicketCore& core, IXMLDOMDocument2* ticket) {
        Document capabilities;
        EXPECT_EQ(core.PSGetPrintCapabilities(handle, ticket, capabilities.Receive()), S_OK);
        return capabilities;
    }
    // The defaults with what the ticket says.
    CDevModeHolder ReadTicket(CoreHost& host, IPrintTicketCore& core, const Document& ticket) {
        // The ticket is laid over these defaults, so what it leaves out keeps the default value.
        const CDevModeHolder defaults = Defaults();
        DWORD size = 0;
        DEVMODEW* output = nullptr;
        EXPECT_EQ(core.PSConvertPrintTicketToDevMode(handle, ticket.Get(), defaults->GetSize(),
                                                     defaults->GetDevModePtr(), &size, &output),
                  S_OK);
        // The output belongs to the caller. The settings are made from it before it is freed and
        // are used afterwards, so they must not depend on that block.
        CDevModeHolder settings(host.CreateDevMode(&configurator, output, true));
        CoTaskMemFree(output);
        return settings;
    }

    PrinterConfigurator& configurator;
    HANDLE handle = nullptr;
};

// Copies the whole block from its first byte, which lets two settings be compared byte for byte.
inline Bytes BytesOf(IDevMode& settings) {
    const auto* bytes = reinterpret_cast<const BYTE*>(settings.GetDevModePtr());
    return {bytes, bytes + settings.GetSize()};
}

class TicketTest : public HostTest {
protected:
    // Counted after the host's own teardown, so that what is given back there isn't taken for a
    // leak. The core below still exists at this point and must hold no block either.
    void TearDown() override {
        HostTest::TearDown();
        EXPECT_EQ(TaskBlockCount(), 0);
    }

    CPrintTicketCore core;
};
