// What the user reads about a changed setting.
#include "tests/tickets/core_fixture.h"

namespace {

struct Case {
    SettingWords after;
    const char* text;
    std::vector<WORD> before = {};
    SettingWords context = {};  // of both
};

const Case kCases[] = {
    {{kFeatureLayoutOptions, {2}}, "Layout: Poster, Poster size: 2 x 2 sheets, Overlap: 4"},
    {{kFeatureLayoutOptions, {1, 1, 0, 2}},
     "Layout: Several pages per side, Page border: None, Pages per side: 2, Page order: Right to "
     "left"},
    {{kFeatureLayoutOptions, {1, 1, 8, 4}},
     "Page border: Line, Page order: Upwards",
     {1, 1, 0, 0},
     {kFeatureOrientation, {2}}},
    {{kFeatureLayoutOptions, {1, 2, 0, 3}},
     "Pages per side: 4, Page order: Down, then left",
     {1, 1}},
    {{kFeatureLayoutOptions, {0, 3, 2}}, "Page border: Dots"},
    {{kFeatureLayoutOptions, {3}},
     "Layout: Booklet, Fold: All sheets together, Sheets per set: 15, Keep the size of the pages: "
     "Off, Bind on the right: Off, Finishing: None, Binding margin: 0, Page border: None, Pages "
     "per side: 1, Page order: Right, then down"},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 1, 5, 1, 123, 1, 2, 8, 1}},
     "Fold: In sets, Sheets per set: 5, Keep the size of the pages: On, Bind on the right: On, "
     "Binding margin: 12, Page border: Line, Pages per side: 4, Page order: Down, then right",
     {3}},
    {{kFeatureLayoutOptions, {4}},
     "Layout: Booklet, already arranged, Finishing: Fold and staple",
     {},
     {kFeatureBookletFinishing, {2}}},
    {{kFeatureLayoutOptions, {0, 1, 99}}, "Page border: Not available on this printer"},
    {{kFeatureDuplex, {1, 1}}, "Two-sided, long edge, Begin with the last page: On"},
    {{kFeatureDuplex, {2, 1}}, "Begin with the last page: On", {2, 0}},
    {{kFeatureDuplex, {0, 1}}, "", {0, 0}},
    {{kFeatureOrientation, {2, 90, 1}}, "Landscape, Rotate by: 90, Mirror image: On"},
    {{kFeatureScaling, {1, 71, 1, 1}},
     "Scale: 71, Smallest margins: On, Fit to the paper in the tray: On"},
    {{kFeatureScaling, {0, 100, 0, 0, 8}}, "Fit to paper: A3 (297 x 420 mm)"},
    {{kFeatureCopies, {5}}, "5"},
    {{kFeatureDocumentType, {3}}, "Technical drawings"},
    {{kFeaturePaperSize, {0x7000, 3000, 2000, u'S', u'i', u'g', u'n', 0}},
     "Sign, Width: 200, Length: 300"},
    {{kFeatureColorMode, {0, 1}}, "Greyscale"},
    {{kFeatureColorMode, {1, 1}}, "Colour, Pure black text: On", {0, 0}},
    {{kFeatureWatermark, {120, 45, 1, 1, 0xFF, 0, u'C', u'O', u'P', u'Y'}},
     "COPY, Colour: Red, Shade: Very dark, First page only: On, Angle: 45 degrees, Size: 120, "
     "Style: Bold, Font: Arial"},
    {{kFeatureWatermark, {120, 0xFFE2, 0, 0, 0x4040, 0x40, u'A'}},
     "Colour: Grey, Shade: Dark, Angle: -30 degrees",
     {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {120, 45, 0, 0, 0x3412, 0x56, u'A'}},
     "Colour: Grey, Shade: Very dark",
     {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {200}}, "None", {120, 45, 0, 0, 0, 0, u'A'}},
    {{kFeatureWatermark, {200}}, ""},
    // What a ticket makes of a predefined one.
    {{kFeatureWatermark, {120, 45, 0, 0, 0, 0, u'D', u'R', u'A', u'F', u'T'}},
     "",
     {120, 45, 0, 0, 0, 0, u'<', u'd', u'r', u'a', u'f', u't', u'>'}},
    {{kFeatureOverlay, {1, 0, u'c', u':', u'\\', u'a', u'.', u'o'}},
     "Printed over an overlay: a.o, Ask before each job: Off"},
    {{kFeatureOverlay, {1, 1, u'b'}}, "b, Ask before each job: On", {1, 0, u'a'}},
    {{kFeatureOverlay, {2, 1, u'b'}}, "Saved as an overlay: b"},
    {{kFeatureOverlay, {0, 1, u'b'}}, "None", {2}},
    {{kFeatureOutputForm, {1, u'a'}}, "On: a"},
    {{kFeatureOutputForm, {1, u'b'}}, "b", {1, u'a'}},
    {{kFeatureOutputForm, {0, u'b'}}, "Off", {1, u'a'}},
};

using LayoutWords = TicketTest;

TEST_F(LayoutWords, ChangedSettings) {
    SamplePrinter printer(host, u"c1");
    for (const Case& row : kCases) {
        const CDevModeHolder before = printer.Defaults();
        const CDevModeHolder after = printer.Defaults();
        for (IDevMode* settings : {before.Get(), after.Get()})
            if (row.context.id != 0) PutWords(*settings, row.context);
        PutWords(*before.Get(), {row.after.id, row.before});
        PutWords(*after.Get(), row.after);
        const auto core = CreateFeatureCore(&printer.configurator, row.after.id);
        EXPECT_EQ(ToUtf8(core->Compare(before.Get(), after.Get())), row.text);
        EXPECT_EQ(core->Compare(after.Get(), after.Get()), u"");
    }
}

}  // namespace
