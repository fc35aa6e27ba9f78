/*
 * Lists font families, either those set in the machine's record or the TrueType ones that
 * fontconfig finds on the host. The host is read once, on first need, and its names are kept
 * sorted, without doubles that differ only in case. The record is asked at each call, so a list
 * set there later still wins.
 */
#include "platform/machine/installed_fonts.h"

#include <fontconfig/fontconfig.h>

#include <memory>
#include <set>
#include <string_view>

#include "platform/machine/machine.h"
#include "platform/text/text_conversion.h"

namespace {

constexpr std::size_t kLongestFace = 31;  // a longer name fits no font request

using FaceNames = std::set<std::u16string, LessNoCase>;

// A font has names in several languages; programs know it by the English ones.
void AddEnglishNames(FaceNames& names, const FcPattern* font) {
    FcChar8* name;
    FcChar8* language;
    // Name and language with the same index belong together. The first index without a name ends
    // the loop; a name without a language is kept.
    for (int i = 0; FcPatternGetString(font, FC_FAMILY, i, &name) == FcResultMatch; ++i) {
        const bool hasLanguage =
            FcPatternGetString(font, FC_FAMILYLANG, i, &language) == FcResultMatch;
        const auto text = [](const FcChar8* c) { return reinterpret_cast<const char*>(c); };
        if (hasLanguage && std::string_view(text(language)) != "en") continue;
        std::u16string face = ToWide(text(name));
        if (face.size() <= kLongestFace) names.insert(std::move(face));
    }
}

std::vector<std::u16string> ReadHostFonts() {
    const std::unique_ptr<FcConfig, void (*)(FcConfig*)> config(FcInitLoadConfigAndFonts(),
                                                                FcConfigDestroy);
    const std::unique_ptr<FcPattern, void (*)(FcPattern*)> wanted(FcPatternCreate(),
                                                                  FcPatternDestroy);
    // Fonts alike in these two fields, such as the regular and bold of one family, come back as
    // one entry.
    const std::unique_ptr<FcObjectSet, void (*)(FcObjectSet*)> fields(
        FcObjectSetBuild(FC_FAMILY, FC_FAMILYLANG, nullptr), FcObjectSetDestroy);
    FcPatternAddString(wanted.get(), FC_FONTFORMAT, reinterpret_cast<const FcChar8*>("TrueType"));
    const std::unique_ptr<FcFontSet, void (*)(FcFontSet*)> fonts(
        FcFontList(config.get(), wanted.get(), fields.get()), FcFontSetDestroy);

    FaceNames names;
    for (int i = 0; fonts && i < fonts->nfont; ++i) AddEnglishNames(names, fonts->fonts[i]);
    return {names.begin(), names.end()};
}

}  // namespace

const std::vector<std::u16string>& InstalledFontFaces() {
    if (const auto& fonts = ThisMachine().fonts) return *fonts;
    // Never destroyed, so the answered reference stays valid until the process ends.
    static const auto& hostFonts = *new std::vector<std::u16string>(ReadHostFonts());
    return hostFonts;
}
