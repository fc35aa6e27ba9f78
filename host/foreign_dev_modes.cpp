/*
 * Makes unusual DEVMODEs by taking valid settings of the printer as bytes and spoiling one aspect
 * of them. The bytes lie in the order public fields, PrivateHead, private blocks, and the kind
 * decides which of these stay intact.
 */
#include "host/foreign_dev_modes.h"

#include <algorithm>

#include "host/private_part.h"
#include "interfaces/dev_mode_interface.h"

std::vector<BYTE> MakeForeignDevMode(IDevMode& settings, ForeignDevMode kind) {
    std::vector<BYTE> bytes(settings.GetSize());
    auto* devMode = reinterpret_cast<DEVMODEW*>(bytes.data());
    settings.GetDevMode(devMode, static_cast<DWORD>(bytes.size()));
    BYTE* const privatePart = bytes.data() + sizeof(DEVMODEW);
    BYTE* const blocks = privatePart + sizeof(PrivateHead);
    BYTE* const end = bytes.data() + bytes.size();

    switch (kind) {
        case ForeignDevMode::kPublicOnly:
            devMode->dmDriverExtra = 0;
            bytes.resize(sizeof(DEVMODEW));
            break;
        case ForeignDevMode::kOtherDriver:
            // The fill starts at the head, so signature and version go too; the last two kinds
            // spare the head and still pass for ours.
            std::fill(privatePart, end, BYTE{0xA5});
            break;
        case ForeignDevMode::kShort:
            // The size words keep their values and now promise one byte more than there is.
            bytes.pop_back();
            break;
        case ForeignDevMode::kOversizedHeader:
            devMode->dmDriverExtra = 0xFFFF;
            break;
        case ForeignDevMode::kUnterminatedTexts:
            std::fill(std::begin(devMode->dmDeviceName), std::end(devMode->dmDeviceName), u'x');
            std::fill(std::begin(devMode->dmFormName), std::end(devMode->dmFormName), u'x');
            std::fill(blocks, end, BYTE{'x'});
            break;
        case ForeignDevMode::kOutOfRangeFields:
            std::fill(blocks, end, BYTE{0xFF});
            break;
    }
    return bytes;
}
