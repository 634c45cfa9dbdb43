// Lays a text out as a label shows it. A label's glyphs are its own business; where its emojis stand is told, because
// another widget draws them over it:
//     TextPrinter printer(label);
//     printer.emojiProvider = [](const std::string& text, std::size_t at) { return EmojiThatStartsAt(text, at); };
//     printer.printEmojis(label.text, corners, &pictures, &colors);
#pragma once
#include "engine/Widgets.h"

namespace engine {

std::size_t markupLength(std::string_view text, std::size_t at);  // of the tag that begins there; 0 when none does
float glyphAdvance(char32_t character, float fontSize);
bool hasRightToLeft(std::string_view text);
bool startsLeftToRight(std::string_view text);  // its first letter is written so

inline bool joinsArabicLetters = false;  // the server's players write Arabic; no glyphs are drawn that it could change

struct EmojiSymbol {
    std::string sequence;  // what stands for it in a text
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

    Callable<const EmojiSymbol*(const std::string& text, std::size_t at)> emojiProvider;  // null: none starts there
    EmojiAlignment emojiAlignment = EmojiAlignment::Center;
    float emojiScale = 1;

    // Four corners for each emoji, from its bottom left; y is up, and 0 the text's top. The other lists may be absent.
    void printEmojis(const std::string& text, std::vector<Vec3>& corners, std::vector<Vec2>* uvs = nullptr,
                     std::vector<Color>* colors = nullptr) const;
};

}  // namespace engine
