/*
 * Makes settings objects through the host, fills them with printer and document data, and compares
 * or copies them whole or by feature. AcquireDevMode chooses the path: with no DEVMODE and
 * useDefault set it takes the printer's defaults, which may come from a cache; otherwise it
 * creates an object and applies the outside data. Creation can answer null, and the acquiring
 * functions pass that on.
 */
#include "core/dev_mode_services.h"

#include <cstring>

#include "blocks/secret_fields.h"
#include "core/dev_mode_holder.h"
#include "core/log.h"
#include "core/module_state.h"
#include "core/timed_cache.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/host_interface.h"

const DEVMODEW* CheckDevModeBytes(const void* bytes, std::size_t length) {
    // The length is checked before the size words are read, since they lie inside the structure.
    if (!bytes || length < sizeof(DEVMODEW)) return nullptr;
    const auto* devMode = static_cast<const DEVMODEW*>(bytes);
    // If the structure takes 220 bytes, a dmSize of 220 with 1000 extra bytes claims 1220: a
    // length of 1219 is refused, 1220 or more is accepted.
    const std::size_t claimed = std::size_t{devMode->dmSize} + devMode->dmDriverExtra;
    return devMode->dmSize >= sizeof(DEVMODEW) && claimed <= length ? devMode : nullptr;
}

IDevMode* CreateDevMode(IConfigurator* configurator, const DEVMODEW* devMode, bool useDefault) {
    ICoreHost* host = Module().host;
    return host ? host->CreateDevMode(configurator, devMode, useDefault) : nullptr;
}

IDevMode* CreateDevModeObject(IConfigurator* configurator) {
    return CreateDevMode(configurator, nullptr, false);
}

IDevMode* AcquireDevMode(IConfigurator* configurator, const DEVMODEW* devMode, bool useDefault) {
    // The printer's defaults come complete.
    if (!devMode && useDefault) return PrinterData::GetDefaultDM(configurator);
    IDevMode* object = CreateDevMode(configurator, devMode, useDefault);
    // The object may be null here; ApplyDevModeData then returns at once and the null goes to the
    // caller.
    ApplyDevModeData(configurator, object, false);
    return object;
}

IDevMode* AcquireDefaultDevMode(IConfigurator* configurator) {
    return AcquireDevMode(configurator, nullptr, true);
}

IDevMode* PrinterData::GetDefaultDM(IConfigurator* configurator) {
    CRegistryDevMode cache(configurator);
    const DEVMODEW* cached = CheckDevModeBytes(cache.GetData(), cache.GetDataSize());
    // The host doesn't take what another version of the driver left there.
    if (IDevMode* known = cached ? CreateDevMode(configurator, cached, true) : nullptr) {
        LogFunctionLine(kInsideFunction, u"PrinterData::GetDefaultDM",
                        u"Cached DEVMODE is applied !!!");
        return known;
    }

    IDevMode* object = CreateDevMode(configurator, nullptr, true);
    if (!object) return nullptr;
    const CDevModeHolder scratch(CreateDevModeObject(configurator));
    object->SetDefaultDevMode(scratch.Get());
    object->SetScratchDevMode(scratch.Get());
    object->ValidateDevMode(true);
    // The scratch object goes back to the host when this function ends, so the pointers to it are
    // taken out first.
    object->SetDefaultDevMode(nullptr);
    object->SetScratchDevMode(nullptr);
    // An administrator's accounting password stays out of the user's registry.
    if (ReadSecretFields(object).IsEmpty()) cache.Store(object->GetDevModePtr(), object->GetSize());
    return object;
}

void ApplyDevModeData(IConfigurator* configurator, IDevMode* devMode, bool force) {
    if (!configurator || !devMode) return;
    ApplyPrinterDataToDevMode(configurator, devMode, force);
    devMode->ApplyDocumentData();
}

// Unlike ApplyDevModeData, this needs a configurator that isn't null. True says only that there
// was an object, not that the device answered.
bool ApplyPrinterDataToDevMode(IConfigurator* configurator, IDevMode* devMode, bool force) {
    if (!devMode) return false;
    // With the private namespace the device's answers come first, then what was stored of them.
    const bool deviceFirst = configurator->GetCapabilityFlags() & kCapabilityPrivateSchema;
    // ApplyPrinterData runs once either way: before the preparation without the private schema,
    // after it and after any storing with it.
    if (!deviceFirst) devMode->ApplyPrinterData();
    if (configurator->PreparePrinterData(devMode, force) && !HasXldPrinterModel(configurator))
        devMode->StorePrinterData(true);
    if (deviceFirst) devMode->ApplyPrinterData();
    return true;
}

bool HasXldPrinterModel(IConfigurator* configurator) {
    return configurator && configurator->GetFeatureNode(kFeatureXLDPrinterModel);
}

bool IsSameDevMode(IDevMode* first, IDevMode* second) {
    // The sizes are compared first so that memcmp stays inside both blocks. Equality is byte for
    // byte.
    return first->GetSize() == second->GetSize() &&
           std::memcmp(first->GetDevModePtr(), second->GetDevModePtr(), first->GetSize()) == 0;
}

std::vector<BYTE> ReadFeatureBlock(DWORD id, IDevMode* devMode) {
    // A null buffer asks only for the size; the second call fetches the bytes.
    std::vector<BYTE> block(devMode->GetFeatureData(id, nullptr, 0));
    if (block.empty()) return block;
    const DWORD read = devMode->GetFeatureData(id, block.data(), static_cast<DWORD>(block.size()));
    // The second call may deliver less than the first announced: of 40 bytes announced and 32
    // read, 32 remain. A larger answer leaves the size as allocated.
    if (read < block.size()) block.resize(read);
    return block;
}

int CompareFeatureData(DWORD id, IDevMode* first, IDevMode* second) {
    const DWORD firstSize = first->GetFeatureData(id, nullptr, 0);
    const DWORD secondSize = second->GetFeatureData(id, nullptr, 0);
    // Size decides before content: a block of 8 bytes sorts before one of 12, whatever they hold.
    if (firstSize != secondSize) return firstSize < secondSize ? -1 : 1;
    const std::vector<BYTE> firstBlock = ReadFeatureBlock(id, first);
    const std::vector<BYTE> secondBlock = ReadFeatureBlock(id, second);
    // Reading can shorten a block, so the sizes are compared again before memcmp relies on them.
    if (firstBlock.size() != secondBlock.size())
        return firstBlock.size() < secondBlock.size() ? -1 : 1;
    return firstBlock.empty()
               ? 0
               : std::memcmp(firstBlock.data(), secondBlock.data(), firstBlock.size());
}

DWORD CopyFeatureData(DWORD id, IDevMode* target, IDevMode* source) {
    const std::vector<BYTE> block = ReadFeatureBlock(id, source);
    // No tray options are a value too: the empty list.
    if (block.empty() && id != kFeatureAdvancedTrayOptions) return 0;
    // Only tray options get here with an empty block; data() may then be null, with a size of 0.
    return target->SetFeatureData(id, block.data(), static_cast<DWORD>(block.size()));
}
