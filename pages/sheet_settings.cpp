#include "pages/sheet_settings.h"

#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/last_error.h"
#include "settings/store/program_fields.h"

namespace {

// Validation asks an object for the defaults and for the scratch object.
void Link(const SheetSettings& settings, const CDevModeHolder& holder) {
    holder->SetDefaultDevMode(settings.defaults.Get());
    holder->SetScratchDevMode(settings.scratch.Get());
}

// Where every option shows with its lock, the document itself is the default to go back to.
CDevModeHolder MakeDefaults(IConfigurator* configurator, SheetKind kind, IDevMode* document) {
    if (kind == SheetKind::Document && configurator->GetCapabilityFlags() & kCapabilityLockMode)
        return CopySettings(configurator, document);
    CDevModeHolder defaults(AcquireDefaultDevMode(configurator));
    ApplyDevModeData(configurator, defaults.Get(), false);
    return defaults;
}

bool FailWithoutObject() {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return false;
}

}  // namespace

bool CompleteSettings(IConfigurator* configurator, SheetSettings& settings, SheetKind kind,
                      bool fromNonDefault, DWORD mode) {
    settings.scratch = CDevModeHolder(CreateDevModeObject(configurator));
    settings.defaults = MakeDefaults(configurator, kind, settings.document.Get());
    if (!settings.scratch || !settings.defaults) return FailWithoutObject();
    Link(settings, settings.defaults);
    Link(settings, settings.document);
    if (kind == SheetKind::Document) settings.document->ApplyDocumentData();
    if (fromNonDefault) {
        // The agent may have given the queue another model since the document was read.
        if (configurator->IsUniversalMode())
            CorrectPublicFields(configurator, settings.document.Get());
        settings.document->ValidateDevMode(true);
    }
    return StartWorking(configurator, settings, settings.document.Get(), mode);
}

bool StartWorking(IConfigurator* configurator, SheetSettings& settings, IDevMode* source,
                  DWORD mode) {
    settings.working = CopySettings(configurator, source);
    settings.shown = CopySettings(configurator, source);
    if (!settings.working || !settings.shown) return FailWithoutObject();
    for (const CDevModeHolder* holder : {&settings.defaults, &settings.document, &settings.working})
        Link(settings, *holder);
    settings.document->SetMode(mode);
    settings.working->SetMode(mode);
    return true;
}

SheetSettings CloneSettings(const SheetSettings& settings) {
    const auto clone = [](const CDevModeHolder& holder) {
        return CDevModeHolder(holder->Clone(holder.Get(), kPlainCopy));
    };
    SheetSettings copies{clone(settings.scratch), clone(settings.defaults),
                         clone(settings.document), clone(settings.working), clone(settings.shown)};
    for (const CDevModeHolder* holder : {&copies.defaults, &copies.document, &copies.working})
        Link(copies, *holder);
    copies.document->SetMode(settings.document->GetMode());
    copies.working->SetMode(settings.working->GetMode());
    return copies;
}

CDevModeHolder CopySettings(IConfigurator* configurator, IDevMode* source) {
    CDevModeHolder copy(CreateDevModeObject(configurator));
    if (copy) copy->CopyFrom(source);  // also what stands beside the DEVMODE, such as tray options
    return copy;
}
