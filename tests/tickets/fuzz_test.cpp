// Calls the fuzz targets with sound input that was changed at random. TICKET_FUZZ_SECONDS makes the
// runs longer. An input with a finding is kept in the build folder; put it into the tables of odd
// tickets and settings.
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <random>

#include "tests/tickets/fuzz_targets.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

constexpr int kShortRun = 100;

// The input of the present run. It is global because the sanitizer's callback takes no arguments.
Bytes current;

void KeepCurrent() {
    std::ofstream(BUILD_FOLDER "/fuzz_finding", std::ios::binary)
        .write(reinterpret_cast<const char*>(current.data()),
               static_cast<std::streamsize>(current.size()));
}

class Changer {
public:
    // The same text gives the same changes again, as long as the library's hash stays the same.
    explicit Changer(std::string_view seed) : m_random(std::hash<std::string_view>()(seed)) {}

    // Gives 0 up to limit - 1. A limit of 0 gives 0 instead of a division by zero.
    std::size_t Below(std::size_t limit) { return limit ? m_random() % limit : 0; }

    // Bytes of settings: single words become odd numbers, and now and then a size is wrong.
    void ChangeSettings(Bytes& bytes) {
        constexpr WORD kNumbers[] = {0, 1, 2, 3, 255, 256, 0x7FFF, 0x8000, 0xFFFF};
        // In 19 of 20 runs the changes start behind the public part, so the size words stay right
        // and the private blocks are reached. The bytes must be longer than start + 1, or the
        // unsigned subtraction below wraps around.
        const std::size_t start = Below(20) == 0 ? 0 : sizeof(DEVMODEW) + 64;
        for (std::size_t count = 1 + Below(200); count > 0; --count) {
            // The place is at most size - 2 and is then rounded down to an even one, so both bytes
            // of the word fit. With 1000 bytes and a start of 284 the last place is 284 + 714 =
            // 998.
            const std::size_t place = start + Below(bytes.size() - start - 1);
            const WORD number = kNumbers[Below(std::size(kNumbers))];
            std::memcpy(&bytes[place & ~std::size_t{1}], &number, sizeof(number));
        }
        // One run in 50 is cut at any length, down to nothing.
        if (Below(50) == 0) bytes.resize(Below(bytes.size()));
    }

    // Text of a ticket: words take the places of others, elements go or come twice.
    void ChangeTicket(Bytes& bytes) {
        std::string text(bytes.begin(), bytes.end());
        for (std::size_t count = 1 + Below(12); count > 0 && text.size() > 2; --count) {
            if (Below(3) == 0)
                MoveElement(text);
            else
                ReplaceWord(text);
        }
        if (Below(30) == 0) text[Below(text.size())] = static_cast<char>(m_random());
        bytes.assign(text.begin(), text.end());
    }

private:
    // In an attribute or between tags; now and then a tag itself, which mostly ends the reading.
    void ReplaceWord(std::string& text) {
        constexpr std::string_view kWords[] = {"",
                                               "0",
                                               "-1",
                                               "65536",
                                               "99999999999999999999999999999999",
                                               "On",
                                               "Off",
                                               "None",
                                               "psk:None",
                                               "ns0000:On",
                                               "x:y",
                                               ":",
                                               "psk:",
                                               "psk:ISOA4",
                                               "psk:Landscape",
                                               "psk:Booklet",
                                               "CustomMediaSize",
                                               "' or '",
                                               "&quot;",
                                               "]]&gt;",
                                               "\xF0\x9F\x96\xA8"};
        constexpr std::string_view kStarts[] = {"=\"",  "integer\">", "string\">",
                                                "psk:", "ns0000:",    "<"};
        // One time in 20 the last entry is taken and hits a tag, otherwise one of the first five.
        const std::string_view before = kStarts[Below(20) ? Below(5) : 5];
        const std::size_t found = text.find(before, Below(text.size()));
        if (found == text.npos) return;
        const std::size_t start = found + before.size();
        // Without a closing character the word reaches to the end of the text. For
        // name="psk:ISOA4" the start psk: replaces only ISOA4, while the start =" replaces
        // psk:ISOA4.
        const std::size_t end = std::min(text.find_first_of("<>\" /", start), text.size());
        text.replace(start, end - start, kWords[Below(std::size(kWords))]);
    }

    // From one tag to the end of its element, more or less.
    void MoveElement(std::string& text) {
        const std::size_t start = text.find("<psf:", Below(text.size()));
        if (start == text.npos) return;
        const std::string name =
            text.substr(start + 1, text.find_first_of(" />", start) - start - 1);
        // Takes the first closing tag of that name. With a feature inside a feature that is the
        // inner one's, so the piece can be cut in the middle and the text is no longer well
        // formed.
        const std::size_t end = text.find("</" + name + ">", start);
        if (end == text.npos) return;
        // The 3 counts the characters of the closing tag around the name.
        const std::string element = text.substr(start, end + name.size() + 3 - start);
        // Two independent choices: the element is moved, removed, doubled or left alone.
        if (Below(2) == 0) text.erase(start, element.size());
        const std::size_t place = text.find('<', Below(text.size()));
        if (place != text.npos && Below(2) == 0) text.insert(place, element);
    }

    std::mt19937_64 m_random;
};

using Target = std::string (FuzzTargets::*)(std::span<const BYTE>);
using Change = void (Changer::*)(Bytes&);

// Changes the seed, calls the target and stops at the first finding. Without the variable it makes
// a fixed number of runs, with it as many as fit into the time.
void Fuzz(FuzzTargets& targets, Target target, const Bytes& seed, Change change) {
    using Clock = std::chrono::steady_clock;
#ifdef __SANITIZE_ADDRESS__
    // A fault of memory ends the process without coming back to the loop, so the input has to be
    // written from here.
    __sanitizer_set_death_callback(KeepCurrent);
#endif
    const char* seconds = std::getenv("TICKET_FUZZ_SECONDS");
    const auto end = Clock::now() + std::chrono::seconds(seconds ? std::atoi(seconds) : 0);
    // A long run takes its seed from the clock and tries something new each time. The short one
    // has a fixed seed, so a failure can be repeated.
    Changer changer(seconds ? std::to_string(end.time_since_epoch().count()) : "short run");
    for (int i = 0; seconds ? Clock::now() < end : i < kShortRun; ++i) {
        // Starts from the sound input again, so changes don't pile up over the runs.
        current = seed;
        (changer.*change)(current);
        const std::string fault = (targets.*target)(current);
        if (fault.empty()) continue;
        KeepCurrent();
        // FAIL leaves the function, so no later run can overwrite the input that was kept.
        FAIL() << fault << "in run " << i;
    }
}

TEST(FuzzedConversions, Tickets) {
    FuzzTargets targets;
    const std::string ticket = TextOf(targets.printer.MakeTicket(targets.core));
    Fuzz(targets, &FuzzTargets::ReadTicket, {ticket.begin(), ticket.end()}, &Changer::ChangeTicket);
}

TEST(FuzzedConversions, Settings) {
    FuzzTargets targets;
    const Bytes settings = BytesOf(*targets.printer.Defaults().Get());
    Fuzz(targets, &FuzzTargets::WriteSettings, settings, &Changer::ChangeSettings);
}

}  // namespace
