/*
 * Reveals a text step by step. Type is a routine that cuts the text at "[-]" into stretches and
 * these at "<…>" into letters and orders, adding to m_typed as it waits. Independently, update
 * copies m_typed to the label each frame and adds the cursor, which goes on blinking after the
 * last letter until Clear is called.
 */
#include "ui/controls/TypingWriter.h"

#include <cmath>

#include "core/text/CodePoints.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

// Returns what stands before the mark and moves `text` past it: "a<b" with "<" gives "a" and
// leaves "b". Without a mark it takes everything, which ends the callers' loops.
static std::string_view TakeUntil(std::string_view& text, std::string_view mark) {
    const auto at = text.find(mark);
    const std::string_view taken = text.substr(0, at);
    text = at == text.npos ? std::string_view() : text.substr(at + mark.size());
    return taken;
}
static std::string Colored(const std::string& color, std::string_view text) {
    return color.empty() ? std::string(text) : color + std::string(text) + "[-]";
}
// Removes the colour tag from a stretch of text, wherever it stands, and returns it.
static std::string TakeColor(std::string& stretch) {
    const auto begin = stretch.find('['), end = stretch.find(']', begin);
    if (begin == stretch.npos || end == stretch.npos) return {};
    const std::string color = stretch.substr(begin, end + 1 - begin);
    // Repeats of the same tag go too, but a different tag stays in the text.
    for (auto at = begin; at != stretch.npos; at = stretch.find(color)) stretch.erase(at, color.size());
    return color;
}
static std::string_view TakeLetter(std::string_view& text) {
    const std::string_view all = text;
    // A backslash followed by "n" counts as one letter, so that half of it is never shown.
    if (text.starts_with("\\n")) {
        text.remove_prefix(2);
    } else {
        TakeCodePoint(text);
    }
    return all.substr(0, all.size() - text.size());
}
// The word must occur in the order, or erase() throws; Type checks this first. What isn't a number
// gives 0.
static float NumberBeside(std::string_view word, std::string order) {  // "speed0.1", "0.1 speed"
    order.erase(order.find(word), word.size());
    return ParseNumber<float>(Trim(order)).value_or(0);
}

// The text is taken by value because `rest` and the views cut from it must outlive the waits.
Routine TypingWriter::Type(std::string text) {
    Clear();
    m_begin = frame().time;
    float speed = defaultSpeed;
    for (std::string_view rest = text; !rest.empty();) {
        std::string stretch(TakeUntil(rest, "[-]"));
        if (stretch.empty()) continue;
        m_color = TakeColor(stretch);
        const std::string before = m_typed;
        std::string own;
        for (std::string_view parts = stretch; !parts.empty();) {
            for (std::string_view letters = TakeUntil(parts, "<"); !letters.empty();) {
                own += TakeLetter(letters);
                // The whole stretch is wrapped anew for each letter, so its tag is closed at every
                // moment: "[ff0000]a[-]", then "[ff0000]ab[-]".
                m_typed = before + Colored(m_color, own);
                co_await seconds(speed);
            }
            // True if no ">" follows, since npos is the greatest value, or if another "<" comes
            // sooner.
            if (parts.find('>') >= parts.find('<')) continue;  // the "<" didn't begin an order
            const std::string orders = ToLowerCase(TakeUntil(parts, ">"));
            // One pair of brackets can hold several orders: "<speed0.1/delay1>" changes the speed,
            // then waits a second.
            for (std::string_view left = orders; !left.empty();) {
                const std::string order(TakeUntil(left, "/"));
                if (order.find("speed") != order.npos) {
                    speed = NumberBeside("speed", order);
                } else if (order.find("delay") != order.npos) {
                    co_await seconds(NumberBeside("delay", order));
                }
            }
        }
    }
}
void TypingWriter::Clear() {
    m_typed.clear();
    m_color.clear();
    m_begin = -1;
    TargetLabel->text.clear();
}

void TypingWriter::update() {
    if (m_begin < 0) return;
    // The cursor shows during the first half of each second, counted from the start of typing.
    const bool showsCursor = std::fmod(frame().time - m_begin, 1) < 0.5;
    TargetLabel->text = m_typed + (showsCursor ? Colored(m_color, "|") : "");
}

static const Named<TypingWriter> s_named;

}  // namespace game
