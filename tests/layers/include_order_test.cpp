// The layers stand in one order, and a file includes only headers of its own layer and of layers
// before it. This is what keeps any two layers from needing each other.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

namespace {

namespace fs = std::filesystem;

// Reads the driver's and the host's sources and reports includes that break the order of the
// layers. The table kLayers is the rule: the position of a folder says what it may include, and
// its half says whether its files may know windows. The test looks up the layer of a file with
// LayerOf and hands its quoted includes to Fault, which returns an empty text for an allowed one
// and the reason for a forbidden one.
enum class Half { kData, kWindows, kMixed };  // in a mixed layer, names end in _core for data

struct Layer {
    // Compared with the whole parent folder, so a subfolder needs an entry of its own.
    std::string_view folder;
    Half half;
};

// Moving an entry changes what its files may include. As "features" comes after its subfolders,
// its files may include theirs, but not the other way round.
constexpr Layer kLayers[] = {
    {"platform/types", Half::kData},
    {"platform/text", Half::kData},
    {"platform/machine", Half::kData},
    {"platform/files", Half::kData},
    {"platform/modules", Half::kData},
    {"platform/values", Half::kData},
    {"platform/spooler", Half::kData},
    {"platform/programs", Half::kData},
    {"platform/automation", Half::kData},
    {"platform/xml", Half::kData},
    {"platform/drawing", Half::kWindows},
    {"platform/windows", Half::kWindows},
    {"platform/controls", Half::kWindows},
    {"platform/dialogs", Half::kWindows},
    {"platform/window_library", Half::kWindows},
    {"platform/scripted_user", Half::kWindows},
    {"platform/live_window", Half::kWindows},
    {"interfaces", Half::kData},
    {"blocks", Half::kData},
    {"core", Half::kData},
    {"printer", Half::kData},
    {"settings/states", Half::kData},
    {"settings/store", Half::kData},
    {"settings/rules", Half::kData},
    {"printticket", Half::kData},
    {"presets", Half::kData},
    {"controls", Half::kWindows},
    {"framework", Half::kMixed},
    {"preview", Half::kWindows},
    {"pages", Half::kWindows},
    {"features/layout", Half::kMixed},
    {"features/paper", Half::kMixed},
    {"features/covers", Half::kMixed},
    {"features/colour", Half::kMixed},
    {"features/finishing", Half::kMixed},
    {"features/eco", Half::kMixed},
    {"features/jobsecurity", Half::kMixed},
    {"features/watermark", Half::kMixed},
    {"features/device", Half::kMixed},
    {"features/presets", Half::kMixed},
    {"features/previews", Half::kMixed},
    {"features", Half::kMixed},
    {"entry", Half::kWindows},
};

// The host stands outside the driver: it may use all of the data half, and no window.
constexpr std::string_view kHost = "host";

// The result points into kLayers, so two results can be compared by position. It is null for a
// folder that isn't listed.
const Layer* LayerOf(const fs::path& file) {
    std::string folder = file.parent_path().generic_string();
    const Layer* layer = std::find_if(std::begin(kLayers), std::end(kLayers),
                                      [&](const Layer& r) { return r.folder == folder; });
    return layer == std::end(kLayers) ? nullptr : layer;
}

bool IsDataHalf(const Layer& layer, const fs::path& file) {
    if (layer.half != Half::kMixed) return layer.half == Half::kData;
    // In a mixed layer, eco_core.h has the stem eco_core and counts as data, while eco.cpp counts
    // as windows.
    return file.stem().string().ends_with("_core");
}

std::string Fault(const fs::path& file, const fs::path& included) {
    const Layer* to = LayerOf(included);
    // Headers outside the layers, such as one named without a folder, are not judged.
    if (!to) return {};
    bool toData = IsDataHalf(*to, included);
    // This has to come before the lookup of the file's own layer: the host has none and would pass
    // unchecked.
    if (file.begin()->string() == kHost) return toData ? "" : "the host has no windows";

    const Layer* from = LayerOf(file);
    if (!from) return {};
    if (IsDataHalf(*from, file) && !toData) return "the data half knows no windows";
    // Both point into the same array, so a lower address means an earlier layer, and equal ones
    // the same layer.
    return to <= from ? "" : "a later layer";
}

TEST(Layers, FilesIncludeOnlyLayersBeforeTheirs) {
    const fs::path top = PROJECT_FOLDER;
    constexpr std::string_view kInclude = "#include \"";
    int read = 0;
    // A new top folder must be added here as well as to kLayers, or its files are not read.
    for (const char* part :
         {"platform", "interfaces", "blocks", "core", "printer", "settings", "printticket",
          "presets", "controls", "framework", "preview", "pages", "features", "entry", "host"}) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top / part)) {
            const std::string type = entry.path().extension();
            if (type != ".h" && type != ".cpp") continue;
            const fs::path file = fs::relative(entry.path(), top);
            EXPECT_TRUE(LayerOf(file) || *file.begin() == kHost) << file << " stands in no layer";
            std::ifstream text(entry.path());
            for (std::string line; std::getline(text, line);) {
                if (!line.starts_with(kInclude)) continue;
                // For #include "pages/page.h" the closing quote is at 22 and the prefix has 10
                // characters, which leaves the 12 of the path.
                const std::string included =
                    line.substr(kInclude.size(), line.find('"', kInclude.size()) - kInclude.size());
                ++read;
                EXPECT_EQ(Fault(file, included), "") << file << " includes " << included;
            }
        }
    }
    // If no line matched the prefix, the loops would pass without having checked anything.
    EXPECT_GT(read, 0);
}

}  // namespace
