// Lays out a text as a label shows it and tells where its emojis are, for the widget that draws them over the label:
//     TextPrinter printer(label);
//     printer.emojiProvider = [](const std::string& text, std::size_t at) { return EmojiThatStartsAt(text, at); };
//     printer.printEmojis(label.text, corners, &pictures, &colors);
#pragma once
#include "engine/Widgets.h"

namespace engine {

std::size_t markupLength(std::string_view text, std::size_t at);  // length of the tag that begins there, else 0
float glyphAdvance(char32_t character, float fontSize);
bool hasRightToLeft(std::string_view text);
bool startsLeftToRight(std::string_view text);  // judged by its first letter

inline bool joinsArabicLetters = false;  // set on Arabic servers; no effect, as no glyphs are drawn

struct EmojiSymbol {
    std::string sequence;  // the characters that stand for it in a text
    std::string spriteName, atlasName;
    float offsetX = 0, offsetY = 0, width = 0, height = 0, advance = 0;
    Rect uv;
};
enum class EmojiAlignment { Top, Center, Bottom };

class TextPrinter {
public:
    explicit TextPrinter(const Label& label);

    float regionWidth, regionHeight;
    float lineHeight;
    float fontSize;
    float spacing;
    int maxLines;  // 0: any number
    Alignment alignment;
    bool markup;
    float alpha;

    Callable<const EmojiSymbol*(const std::string& text, std::size_t at)> emojiProvider;  // null: no emoji starts there
    EmojiAlignment emojiAlignment = EmojiAlignment::Center;
    float emojiScale = 1;

    // Adds four corners for each emoji, beginning at its bottom left. y points up from 0, the top of the text. `uvs`
    // and `colors` may be null.
    void printEmojis(const std::string& text, std::vector<Vec3>& corners, std::vector<Vec2>* uvs = nullptr,
                     std::vector<Color>* colors = nullptr) const;
};

}  // namespace engine
