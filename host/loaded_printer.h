// One state of a printer's description, as it was loaded.
#pragma once

#include <memory>

#include "host/page_layout.h"
#include "host/printer_files.h"
#include "host/printer_model.h"
#include "host/text_table.h"

// Pages of an older state may still be open: their records and nodes stay as long as the host.
class LoadedPrinter {
public:
    explicit LoadedPrinter(PrinterSource source)
        : files(std::move(source)),
          printer(files.ReadPrinter()),
          texts(files.ReadTexts()),
          model(files.ReadModel(), texts),
          stamp(files.GetStamp()) {}

    // Built at the first question: settings and tickets need none.
    const PageLayout& GetLayout() {
        if (m_layout) return *m_layout;
        ConfigNode layout = files.ReadLayout();
        if (files.GetSource().helpNamesControls) NameControlsByHelp(layout);
        m_layout = std::make_unique<PageLayout>(std::move(layout));
        return *m_layout;
    }

    PrinterFiles files;
    ConfigNode printer;
    TextTable texts;
    PrinterModel model;
    DWORD stamp;

private:
    std::unique_ptr<PageLayout> m_layout;
};
