/*
 * Walks a text with a pen to find where its emojis stand, without drawing any glyph. The
 * constructor copies the label's measures, and printEmojis then takes the text piece by piece:
 * line break, tag, emoji or ordinary character. Corners are first written as if the line were
 * aligned left and at the top. They are shifted when the line ends, because its width and height
 * are known only then.
 */
#include "engine/TextPrinter.h"

#include <cctype>
#include <cmath>

#include "engine/Text.h"

namespace engine {

// Gives the length with both brackets: 3 for "[b]" and 8 for "[ff0000]". An unknown tag such as
// "[hello]" gives 0 and is laid out as ordinary text.
std::size_t markupLength(std::string_view text, std::size_t at) {
    static constexpr std::string_view kTags[] = {"-", "b",  "/b",  "i",    "/i",  "u",    "/u",   "s", "/s",
                                                 "c", "/c", "sub", "/sub", "sup", "/sup", "/url", "t", "/t"};
    const auto end = text[at] == '[' ? text.find(']', at) : text.npos;
    if (end == text.npos) return 0;
    const std::string_view tag = text.substr(at + 1, end - at - 1);
    // A color tag is told by its length and its hexadecimal digits alone.
    const bool color = (tag.size() == 2 || tag.size() == 6 || tag.size() == 8) &&
                       std::all_of(tag.begin(), tag.end(), [](unsigned char c) { return std::isxdigit(c); });
    const bool known = color || tag.starts_with("url=") || std::ranges::find(kTags, tag) != std::end(kTags);
    return known ? tag.size() + 2 : 0;
}

// An estimate by character code, not by a font: at size 20, a Latin letter takes 10 and a Chinese
// one 20.
float glyphAdvance(char32_t character, float fontSize) {
    return character < 0x1100 ? fontSize / 2 : fontSize;
}

static bool IsRightToLeft(char32_t character) {
    return (character >= 0x0590 && character < 0x0900) || (character >= 0xFB1D && character < 0xFE00) ||
           (character >= 0xFE70 && character < 0xFF00);
}
bool hasRightToLeft(std::string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        if (IsRightToLeft(nextCodePoint(text, at))) return true;
    }
    return false;
}
bool startsLeftToRight(std::string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = nextCodePoint(text, at);
        if (IsRightToLeft(character)) return false;
        // Digits, spaces and punctuation decide nothing, so a text of digits alone gives false.
        // The first test also keeps isalpha to values that fit a byte.
        if (character >= 0xC0 || std::isalpha(static_cast<int>(character))) return true;
    }
    return false;
}

TextPrinter::TextPrinter(const Label& label)
    : regionWidth(static_cast<float>(label.width)),
      regionHeight(static_cast<float>(label.height)),
      lineHeight(static_cast<float>(label.renderingFontSize() + label.spacingY)),
      fontSize(static_cast<float>(label.renderingFontSize())),
      spacing(static_cast<float>(label.spacingX)),
      maxLines(label.maxLines),
      alignment(label.shownAlignment()),
      markup(label.markup),
      alpha(label.finalAlpha()) {
    constexpr float kEndless = 1'000'000;
    if (label.overflow == LabelOverflow::ResizeFreely) regionWidth = kEndless;
    // This relies on the order of LabelOverflow: ResizeFreely and the values after it have no
    // limit in height, but only ResizeFreely has none in width.
    if (label.overflow >= LabelOverflow::ResizeFreely) regionHeight = kEndless;
}

// The line that is being laid out, and the emojis on it.
struct EmojiLines {
    const TextPrinter& printer;
    std::vector<Vec3>& corners;
    const int most;
    float x = 0, y = 0;  // the pen; y grows downwards
    float height = printer.lineHeight;
    int count = 0;
    std::size_t begin = corners.size();

    // Aligns the emojis of the line. Its width and height are only known at its end.
    void End() {
        // The pen has already added the spacing after the last character, which doesn't belong to
        // the width. With a region of 200, spacing 2 and the pen at 102, the room is 100, and a
        // centered line moves right by 50.
        const float room = printer.regionWidth - (x - printer.spacing), rise = height - printer.lineHeight;
        const float right = printer.alignment == Alignment::Center  ? room / 2
                            : printer.alignment == Alignment::Right ? room
                                                                    : 0;
        const float down = printer.emojiAlignment == EmojiAlignment::Center   ? rise / 2
                           : printer.emojiAlignment == EmojiAlignment::Bottom ? rise
                                                                              : 0;
        // `begin` stops at the end of the list, which is where the corners of the next line will
        // start. A line wider than the region isn't moved left.
        for (; begin < corners.size(); ++begin) corners[begin] += Vec3{std::max(right, 0.0f), -down, 0};
    }
    void Next() {
        // Must come before the pen is reset, as it needs the width and height of the finished
        // line.
        End();
        y += height;
        x = 0;
        height = printer.lineHeight;
    }
    // Rounding lets a line exceed the region by less than half a unit: 200.4 still fits into 200.
    bool Fits(float width) const { return std::round(x + width) <= printer.regionWidth; }
};

void TextPrinter::printEmojis(const std::string& text, std::vector<Vec3>& corners, std::vector<Vec2>* uvs,
                              std::vector<Color>* colors) const {
    if (text.empty() || !emojiProvider || lineHeight <= 0) return;
    const float most = maxLines > 0 ? std::min(static_cast<float>(maxLines), regionHeight / lineHeight)
                                    : std::min(1'000'000.0f, regionHeight / lineHeight);
    // The small addition keeps a quotient such as 2.9999 from losing a whole line.
    EmojiLines line{*this, corners, static_cast<int>(most + 0.01f)};
    // It narrows the advance of ordinary characters only; emojis keep their size.
    bool small = false;  // superscript or subscript
    for (std::size_t at = 0; at < text.size();) {
        if (text[at] == '\n') {
            if (++line.count >= line.most) break;
            line.Next();
            ++at;
            continue;
        }
        if (const std::size_t tag = markup ? markupLength(text, at) : 0) {
            const std::string_view name = std::string_view(text).substr(at + 1, tag - 2);
            if (name.ends_with("sub") || name.ends_with("sup")) small = name.front() != '/';
            at += tag;
            continue;
        }
        // An empty sequence would not move `at` and the loop would never end, so it is passed
        // over.
        if (const EmojiSymbol* emoji = emojiProvider(text, at); emoji && !emoji->sequence.empty()) {
            const float width = emojiScale * emoji->advance, height = emojiScale * emoji->height;
            if (!line.Fits(width)) {
                if (line.x == 0) return;  // wider than any line: nothing from here on is shown
                if (++line.count >= line.most) break;
                line.Next();
            }
            // An emoji that is smaller than its room stands in the middle or at the bottom of it.
            const float lower = emoji->height - height, over = emojiScale * emoji->offsetY + emoji->height - lineHeight;
            // With scale 0.5, offset 0, and emoji and line both 20 high, `height` is 10, `lower`
            // 10 and `over` 0. The top edge is then at 0, at -5 when centered and at -10 at the
            // bottom.
            float top = -(line.y + emojiScale * emoji->offsetY);
            if (emojiAlignment == EmojiAlignment::Center) top += (over - lower) / 2;
            if (emojiAlignment == EmojiAlignment::Bottom) top += over - lower;
            const float left = line.x + emojiScale * emoji->offsetX, right = left + emojiScale * emoji->width;
            // The texture coordinates below follow the same order: bottom left, top left, top
            // right, bottom right.
            for (const Vec3& corner :
                 {Vec3{left, top - height, 0}, Vec3{left, top, 0}, Vec3{right, top, 0}, Vec3{right, top - height, 0}}) {
                corners.push_back(corner);
            }
            if (uvs) {
                const Rect& uv = emoji->uv;
                uvs->insert(uvs->end(), {{uv.x, uv.y}, {uv.x, uv.top()}, {uv.right(), uv.top()}, {uv.right(), uv.y}});
            }
            if (colors) colors->insert(colors->end(), 4, Color{1, 1, 1, alpha});
            // A tall emoji deepens the whole line. Next moves the pen down by this height, and End
            // lowers the emojis of the line to suit it.
            line.height = std::max(line.height, height + emoji->offsetY);
            line.x += spacing + width;
            at += emoji->sequence.size();
            continue;
        }
        const char32_t character = nextCodePoint(text, at);
        // Control characters take no room; line breaks were handled above.
        if (character < ' ') continue;
        const float advance = glyphAdvance(character, fontSize);
        if (!line.Fits(advance + std::min(spacing, 0.0f))) {
            if (line.x == 0) return;
            line.Next();
        }
        line.x += (spacing + advance) * (small ? 0.75f : 1.0f);
    }
    // The loop may have stopped at the last permitted line, whose emojis still need aligning.
    line.End();
}

}  // namespace engine
