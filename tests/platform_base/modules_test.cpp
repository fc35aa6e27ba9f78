// Libraries: a real one of the host system, stand-ins, and their resources.
#include "platform/modules/module_table.h"

#include <gtest/gtest.h>

#include "platform/machine/last_error.h"
#include "platform/machine/processes.h"
#include "platform/modules/module_resources.h"
#include "tests/support/temporary_folder.h"

namespace {

// Runs the library calls against a simulated machine: a test enters libraries into the machine's
// table, loads them by Windows path and checks entry points, error codes and resources. Some
// libraries are compiled from the source below while the test runs. Their code reports
// construction, entry calls and destruction through OutputDebugStringW, so the order of events can
// be compared as a list of strings. The fixture holds the folder and the machine, and a load that
// isn't matched by a FreeLibrary fails the test at its end.
constexpr std::string_view kModuleSource = R"(
void OutputDebugStringW(const char16_t*);
unsigned GetModuleFileNameW(struct ModuleHandle*, char16_t*, unsigned);
struct Statics {
    Statics() { OutputDebugStringW(u"statics built"); }
    ~Statics() { OutputDebugStringW(u"statics destroyed"); }
} statics;
extern "C" int DllMain(ModuleHandle* module, unsigned reason, void*) {
    char16_t path[256];
    GetModuleFileNameW(module, path, 256);
    OutputDebugStringW(reason == 1 ? path : u"detached");
    return ACCEPTS;
}
extern "C" int Answer() { return 42; }
)";

class Modules : public testing::Test {
protected:
    // Drive C lies in the temporary folder, so "Drivers/TORMIXUR" written there is
    // C:\Drivers\TORMIXUR to the libraries.
    Modules() { machine_->drives[u'c'].folder = folder_.Path(); }
    // Members are destroyed after this body, so the machine still exists while the loads are
    // counted.
    ~Modules() override { EXPECT_EQ(LoadedLibraryCount(), 0); }

    // A shared object whose entry function gives this answer.
    std::string Build(const std::string& name, bool accepts) {
        const std::string source = folder_.Write(name + ".cpp", kModuleSource);
        const std::string library = folder_.Path(name + ".so");
        // The bool becomes 1 or 0 and, through the macro ACCEPTS, the value that DllMain returns.
        const std::string command = "c++ -shared -fPIC -DACCEPTS=" + std::to_string(accepts) +
                                    " -o " + library + " " + source;
        EXPECT_EQ(system(command.c_str()), 0);
        return library;
    }

    TemporaryFolder folder_;
    MachineScope machine_;
};

}  // namespace

TEST_F(Modules, CodeIsToldOfItsProcessBetweenItsStatics) {
    machine_->libraries[u"C:\\Drivers\\TORMIXUC.DLL"].code = Build("good", true);
    machine_->libraries[u"C:\\Drivers\\refusing.dll"].code = Build("bad", false);
    machine_->debugOutput.clear();

    // The case differs from the table's entry, and DllMain is later seen to be told the path as
    // spelled here, not as in the table.
    const HMODULE module = LoadLibraryW(u"c:\\drivers\\tormixuc.dll");
    ASSERT_TRUE(module);
    // The missing extension and the data flag still lead to the library already loaded. This adds
    // a reference but no second entry call, so two releases are needed below.
    EXPECT_EQ(LoadLibraryExW(u"c:\\drivers\\tormixuc", nullptr, LOAD_LIBRARY_AS_DATAFILE), module);
    const auto answer = reinterpret_cast<int (*)()>(GetProcAddress(module, "Answer"));
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer(), 42);
    EXPECT_FALSE(GetProcAddress(module, "Question"));
    EXPECT_TRUE(FreeLibrary(module));
    // One reference is left: only the construction and the attach have been reported so far.
    EXPECT_EQ(machine_->debugOutput.size(), 2u);
    EXPECT_TRUE(FreeLibrary(module));
    EXPECT_FALSE(FreeLibrary(module));
    EXPECT_EQ(machine_->debugOutput,
              (std::vector<std::u16string>{u"statics built", u"c:\\drivers\\tormixuc.dll",
                                           u"detached", u"statics destroyed"}));

    // Without this the last entry would still be the "statics destroyed" from above, and the check
    // below would pass even if nothing had been unloaded.
    machine_->debugOutput.clear();
    EXPECT_FALSE(LoadLibraryW(u"c:\\drivers\\refusing.dll"));
    EXPECT_EQ(machine_->debugOutput.back(), u"statics destroyed");
}

TEST_F(Modules, OnlyKnownLibrariesLoad) {
    // A library can also be a mere list of functions in the test program. The function behind the
    // name is never called here, only looked up.
    machine_->libraries[u"C:\\Agents\\agent.dll"].functions = {
        {"ProcessXLDAgent", reinterpret_cast<NativeFunction>(GetCurrentProcessId)}};
    machine_->libraries[u"C:\\Drivers\\broken.dll"].code = "/nowhere.so";

    const HMODULE agent = LoadLibraryW(u"c:/agents/AGENT.dll");
    EXPECT_TRUE(GetProcAddress(agent, "ProcessXLDAgent"));
    EXPECT_FALSE(GetProcAddress(agent, "Other"));
    FreeLibrary(agent);

    // Neither a bare name, a missing drive nor a ".." is resolved against the table, although
    // slashes and another case were accepted above. An entry whose shared object doesn't exist
    // fails with the same code as an unknown name.
    for (const LPCWSTR path : {u"agent.dll", u"agents\\agent.dll", u"c:\\agents\\..\\agent.dll",
                               u"c:\\drivers\\broken.dll", u"compstui.dll", u""}) {
        // Makes sure that the code read below comes from this load and not from the round before.
        SetLastError(0);
        EXPECT_FALSE(LoadLibraryW(path));
        EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
    }
}

TEST_F(Modules, KernelEntryTellsTheKindOfAProcess) {
    HWND window = reinterpret_cast<HWND>(ULONG_PTR{8});
    HWND closed = reinterpret_cast<HWND>(ULONG_PTR{16});
    machine_->otherProcesses = {{.window = window, .is32Bit = true},
                                {.window = closed, .canBeOpened = false}};
    const HMODULE kernel = LoadLibraryW(u"kernel32");
    const auto isWow64 =
        reinterpret_cast<decltype(&IsWow64Process)>(GetProcAddress(kernel, "IsWow64Process"));
    ASSERT_TRUE(isWow64);
    // The function is called after this release, so its address has to outlive the handle.
    FreeLibrary(kernel);

    const auto kind = [&](HWND of) {
        DWORD id = 0;
        GetWindowThreadProcessId(of, &id);
        const HANDLE process = OpenProcess(PROCESS_QUERY_INFORMATION, FALSE, id);
        // 2 is neither TRUE nor FALSE: if it comes back, the call has written nothing, as for the
        // process that can't be opened.
        BOOL is32Bit = 2;
        isWow64(process, &is32Bit);
        CloseHandle(process);
        return is32Bit;
    };
    EXPECT_EQ(kind(window), TRUE);
    EXPECT_EQ(kind(closed), 2);
    EXPECT_EQ(kind(reinterpret_cast<HWND>(ULONG_PTR{24})), FALSE);

    machine_->isWow64ProcessMissing = true;
    const HMODULE older = LoadLibraryW(u"kernel32");
    EXPECT_FALSE(GetProcAddress(older, "IsWow64Process"));
    FreeLibrary(older);
}

TEST_F(Modules, ResourcesLieUnderTheirNumbers) {
    // The path is made of library, kind and number. The case of the kind and an extension of the
    // file don't matter.
    folder_.Write("Drivers/TORMIXUR/Icon/337.ico", "icon");
    folder_.Write("Drivers/TORMIXUR/bitmap/33", "bitmap");
    folder_.Write("Drivers/TORMIXUR/string/7", "Zurück");
    folder_.Write("elsewhere/icon/1", "named");
    // An explicit folder takes the place of the one named after the library.
    machine_->libraries[u"C:\\Drivers\\TORMIXUC.DLL"].resources = folder_.Path("elsewhere");

    const auto read = [](HMODULE module, ResourceKind kind, WORD id) {
        const auto bytes = ReadResource(module, kind, id);
        return bytes ? std::string(bytes->begin(), bytes->end()) : "missing";
    };
    const HMODULE library =
        LoadLibraryExW(u"c:\\drivers\\tormixur.dll", nullptr, LOAD_LIBRARY_AS_DATAFILE);
    const HMODULE module =
        LoadLibraryExW(u"c:\\drivers\\tormixuc.dll", nullptr, LOAD_LIBRARY_AS_DATAFILE);
    EXPECT_EQ(read(library, ResourceKind::Icon, 337), "icon");
    EXPECT_EQ(read(library, ResourceKind::Icon, 33), "missing");
    EXPECT_EQ(read(library, ResourceKind::Bitmap, 33), "bitmap");
    EXPECT_EQ(read(module, ResourceKind::Icon, 1), "named");
    EXPECT_EQ(read(nullptr, ResourceKind::Icon, 1), "missing");

    // Room for three characters and the closing zero: "Zurück" is cut to "Zur", and 3 is returned.
    WCHAR text[4];
    EXPECT_EQ(LoadStringW(library, 7, text, 4), 3);
    EXPECT_EQ(std::u16string_view(text), u"Zur");
    EXPECT_EQ(LoadStringW(library, 8, text, 4), 0);
    FreeLibrary(library);
    FreeLibrary(module);

    WCHAR path[256];
    // 23 is the length of the path without its closing zero.
    EXPECT_EQ(GetModuleFileNameW(nullptr, path, 256), 23u);
    EXPECT_EQ(std::u16string_view(path), u"C:\\Drivers\\TORMIXUC.DLL");
}
