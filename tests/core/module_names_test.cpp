// What the module derives from its own path, and the log that its registry key switches on.
#include <gtest/gtest.h>

#include "core/log.h"
#include "core/module_state.h"
#include "core/registry.h"
#include "platform/machine/machine.h"

namespace {

TEST(ModuleNames, ComeFromItsPath) {
    const struct {
        std::u16string path;
        std::u16string stem;
        std::u16string resourceLibrary;
    } cases[] = {
        {u"C:\\Drivers\\TORMIXUC.DLL", u"tormix", u"c:\\drivers\\tormixur.dll"},
        {u"C:\\Drivers\\Plain.dll", u"pla", u"c:\\drivers\\plain"},
        {u"C:\\a.b\\Module", u"Module", u"c:\\a"},
        {u"C:\\Drivers\\Module", u"Module", u"C:\\Drivers\\Module"},
        {u"Module.dll", u"Module.dll", u"Module.dll"},
    };
    const MachineScope machine;
    for (const auto& test : cases) {
        ThisMachine().modulePath = test.path;
        EXPECT_EQ(GetModuleStem(), test.stem);
        EXPECT_EQ(GetResourceLibraryPath(), test.resourceLibrary);
    }
}

TEST(ModuleNames, LeadToTheSwitchOfTheLog) {
    const MachineScope machine;
    CRegistryHandler registry(nullptr, nullptr, 0, u"tormix");
    for (const DWORD wanted : {1, 0}) {
        registry.SetDword(u"DEBUGLOG", wanted);
        StartModuleLog();
        EXPECT_EQ(IsLogOn(), wanted != 0);
    }
}

}  // namespace
