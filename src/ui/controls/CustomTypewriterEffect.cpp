/*
 * Reveals a label's text over time by rewriting the label from a kept copy. A reset only sets
 * flags; the next update calls Begin, which copies the label's text, and later updates let Step
 * move m_offset forward and Show write the visible part. Once the offset is at the end and no
 * letter is fading, TellEnd calls the listeners. The label's own text is therefore partial or
 * tagged while this runs, and m_fullText is the real one.
 */
#include "ui/controls/CustomTypewriterEffect.h"

#include "core/text/Format.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Text.h"
#include "engine/TextPrinter.h"

namespace game {

void CustomTypewriterEffect::awake() {
    BoxCollider* area = object().get<BoxCollider>();
    if (!area) return;
    area->isTrigger = true;
    area->size = {m_label->width, m_label->height, 0};
}
void CustomTypewriterEffect::onEnable() {
    ResetForSetNewText();
}
void CustomTypewriterEffect::ResetForSetNewText() {
    m_endedNow = false;
    m_reset = m_active = true;
}
// Needed when the object is disabled: onEnable starts anew from the label's text, which would
// otherwise be just the part shown so far.
void CustomTypewriterEffect::RestoreLabelText() {
    if (!m_fullText.empty()) m_label->text = m_fullText;
}
void CustomTypewriterEffect::touchClicked() {
    if (useSkip) SkipTextDirection();
}

void CustomTypewriterEffect::Begin() {
    m_reset = false;
    m_fullText = m_label->text;
    m_offset = 0;
    m_nextTime = 0;
    m_fades.clear();
    if (keepFullDimensions && scrollView) scrollView->updatePosition();
}

void CustomTypewriterEffect::update() {
    m_endedNow = false;
    if (!m_active) return;
    if (m_reset) Begin();
    if (m_offset < m_fullText.size() && m_nextTime <= frame().realTime) Step();
    if (!m_fades.empty()) {
        for (Fade& fade : m_fades) fade.alpha += static_cast<float>(frame().realDelta) / fadeInTime;
        std::erase_if(m_fades, [](const Fade& fade) { return fade.alpha >= 1; });
        // When the last fade is over, this writes the text without its alpha tags, and the end is
        // told in the next update.
        return Show();
    }
    if (m_offset < m_fullText.size()) return;
    m_endedNow = true;
    TellEnd();
}

// Shows at most one letter in a frame: a slow device falls behind, but skips nothing.
void CustomTypewriterEffect::Step() {
    const std::size_t begin = m_offset;
    // Markup takes no turn of its own: in "[b]Hi" the first step goes from 0 past the tag to 3 and
    // then past the H to 4.
    while (m_offset < m_fullText.size()) {
        const std::size_t tag = m_label->markup ? markupLength(m_fullText, m_offset) : 0;
        if (tag == 0) break;
        m_offset += tag;
    }
    const std::size_t letter = m_offset;
    if (useLineOnebyOne) {
        // The search starts after `begin` because a step stops in front of a line break: "ab\ncd"
        // stops at 2, and searching from 2 again would never move on.
        m_offset = std::min(m_fullText.find('\n', begin + 1), m_fullText.size());
    } else if (m_offset < m_fullText.size()) {
        nextCodePoint(m_fullText, m_offset);
    }
    // Counts from the time the letter was due, not from now, so that late frames don't add up: due
    // at 10.00 and shown at 10.03 with a delay of 0.05, the next is due at 10.05.
    m_nextTime = (m_nextTime > 0 ? m_nextTime : frame().realTime) + DelayAfter(letter, m_offset);
    if (fadeInTime > 0) m_fades.push_back({begin, m_offset, 0});
    Show();
    if (!keepFullDimensions && scrollView) scrollView->updatePosition();
}

double CustomTypewriterEffect::DelayAfter(std::size_t letter, std::size_t next) const {
    const double delay = 1.0 / std::max<int>(charsPerSecond, 1);
    const auto at = [&](std::size_t place) { return place < m_fullText.size() ? m_fullText[place] : '\n'; };
    if (useLineOnebyOne || at(letter) == '\n') return delay + delayOnNewLine;
    const bool sentence = at(letter) == '.' || at(letter) == '!' || at(letter) == '?';
    // The dot in "3.14" brings no pause, while the end of the text counts as a line break. Without
    // the cast, bytes of multi-byte letters could be negative and pass for blanks.
    const bool ends = static_cast<unsigned char>(at(next)) <= ' ';
    return sentence && ends ? delay + delayOnPeriod : delay;
}

// Letters that are still hidden or fading in have their alpha before them, as in "[7F]".
void CustomTypewriterEffect::Show() {
    // For "Hello" with m_offset 3 and the third letter half faded in, the label gets "He[7F]l",
    // and with keepFullDimensions "[00]lo" after it.
    std::string text = m_fullText.substr(0, m_fades.empty() ? m_offset : m_fades.front().begin);
    for (const auto& [begin, end, alpha] : m_fades) {
        text += *Format("[{0:X2}]", static_cast<int>(alpha * 255)) + m_fullText.substr(begin, end - begin);
    }
    if (keepFullDimensions && m_offset < m_fullText.size()) text += "[00]" + m_fullText.substr(m_offset);
    m_label->text = text;
}

void CustomTypewriterEffect::SkipTextDirection() {
    if (m_fullText.empty()) return;
    std::size_t last = m_fullText.size() - 1;
    while (last > 0 && (m_fullText[last] & 0xC0) == 0x80) --last;  // to where the last letter begins
    if (m_offset >= last) return;
    m_offset = last;
    m_nextTime = 0;
}

void CustomTypewriterEffect::Finish() {
    if (!m_active) return;
    // While a reset is pending, the label already has the new text and m_fullText still the old
    // one, so the label must be left alone.
    if (!m_reset) {
        m_offset = m_fullText.size();
        m_fades.clear();
        m_label->text = m_fullText;
    }
    if (keepFullDimensions && scrollView) scrollView->updatePosition();
    TellEnd();
}
void CustomTypewriterEffect::TellEnd() {
    m_active = false;  // first, since a listener may begin the next text
    current = *this;
    onFinished();
    current = nullptr;
}

static const Named<CustomTypewriterEffect> s_named;

}  // namespace game
