/*
 * Asks the user whether an overlay image should be used, either from a name alone or after
 * checking the file that a job's settings point to. The checking path copies the settings into a
 * DevMode, takes the image path from its overlay block, reads the file's header and compares the
 * paper fields stored there with those of the job. The differences found decide between a plain
 * question and a warning that lists them. Every failure on the way ends in IDNO, so a caller can't
 * tell it from a user who declined.
 */
#include "entry/overlay_check.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "framework/questions.h"
#include "platform/files/file_access.h"
#include "printer/feature_description.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"
#include "printer/printer_texts.h"

namespace {

// All wording is looked up under the overlay feature's name, so a new message key has to exist
// there.
std::u16string LoadText(IConfigurator* configurator, LPCWSTR message) {
    return LookUpMessage(configurator, FeatureIdNameMap::GetName(kFeatureOverlay), message);
}

std::u16string DescribeStatus(IConfigurator* configurator, OverlayQuestion question,
                              std::u16string_view image) {
    // Anything other than Loaded gets the wording for a newly created image.
    const bool isLoaded = question == OverlayQuestion::Loaded;
    return FillText(
        LoadText(configurator, isLoaded ? u"ConfirmLoadStatus" : u"ConfirmCreateStatus"), image);
}

// Says what differs between the job and the image.
std::u16string DescribeMismatch(IConfigurator* configurator, std::u16string_view path,
                                const FeatureIdList& differing) {
    // The order of the pieces is: prefix, path on its own line, blank line, suffix, one "- " line
    // for each differing feature, blank line, question. With two differing ids the list has two
    // lines.
    std::u16string text = LoadText(configurator, u"OverlayMismatchWarningMessagePrefix");
    text.append(u"\n").append(path).append(u"\n\n");
    text += LoadText(configurator, u"OverlayMismatchWarningMessageSuffix");
    for (const DWORD id : differing) {
        const CFeatureDescriptor feature(configurator, FeatureIdNameMap::GetName(id));
        text += u"\n- " + feature.GetDescription().text;
    }
    return text + u"\n\n" + LoadText(configurator, u"OverlayMismatchConfirmLoadStatus");
}

// MB_YESNO offers just the two buttons whose ids the callers pass on as their answer.
int Ask(IConfigurator* configurator, const std::u16string& text) {
    return ShowQuestion(configurator, nullptr, text, LoadText(configurator, u"ConfirmStatusTitle"),
                        MB_YESNO | MB_ICONQUESTION | MB_SYSTEMMODAL | MB_SERVICE_NOTIFICATION);
}

// Null when the file is one; else what is wrong with it.
LPCWSTR ReadHeader(std::u16string_view path, OverlayFileHeader& header) {
    // The first problem found wins, and its text goes to the log through Refuse, not to the user.
    if (path.empty()) return u"No overlay file name in DevMode";
    // The path is copied because a view need not end in a null character, which CreateFileW
    // requires. Sharing for reading only makes the open fail while another program still has the
    // file open for writing.
    const HANDLE file = CreateFileW(std::u16string(path).c_str(), GENERIC_READ, FILE_SHARE_READ,
                                    nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (file == INVALID_HANDLE_VALUE) return u"Can't open overlay file";
    DWORD read = 0;
    // The call's own result isn't needed: read starts at 0, so a failed read ends up in the size
    // test below.
    ReadFile(file, &header, sizeof header, &read, nullptr);
    CloseHandle(file);
    // Comes before the magic test, since a short file fills only part of the header.
    if (read < sizeof header) return u"File size is too small";
    return header.Magic == kOverlayFileMagic ? nullptr : u"Old overlay file type";
}

int Refuse(LPCWSTR problem) {
    LogFunctionLine(kInsideFunction, u"CheckOverlay", u"Error: %s", problem);
    return IDNO;
}

}  // namespace

int AskAboutOverlay(IConfigurator* configurator, OverlayQuestion question, LPCWSTR text) {
    return text ? Ask(configurator, DescribeStatus(configurator, question, text)) : IDNO;
}

int CheckOverlay(IConfigurator* configurator, OverlayQuestion question, const DEVMODEW* settings) {
    // Missing settings are answered without a log line, unlike the failures that go through
    // Refuse.
    if (!settings) return IDNO;
    const CDevModeHolder devMode(CreateDevMode(configurator, settings, false));
    if (!devMode) return Refuse(u"Can't get DevMode from parameter");
    const auto overlay = ReadBlock<OverlayData>(devMode.Get(), kFeatureOverlay);
    // The view doesn't own its text, so the block it was taken from stays in a local variable
    // until the question has been asked.
    const std::u16string_view path = FieldText(overlay.Path);
    OverlayFileHeader header{};
    if (const LPCWSTR problem = ReadHeader(path, header)) return Refuse(problem);

    FeatureIdList differing;
    // Collects the ids of the fields that differ; an empty list means that the image fits the job.
    devMode->ComparePaperFields(&header, &differing);
    return Ask(configurator, differing.IsEmpty() ? DescribeStatus(configurator, question, path)
                                                 : DescribeMismatch(configurator, path, differing));
}
