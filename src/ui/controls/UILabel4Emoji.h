// A label that shows emojis, in the chat and on the main screen. It leaves room for them between its letters, and a
// texture widget over it draws them. Stickers are sprites of their own.
#pragma once
#include "engine/TextPrinter.h"

namespace game {
using namespace engine;

class UILabel4Emoji final : public Label {
public:
    struct Pictures {
        std::vector<Vec3> corners;  // four for each emoji, from its bottom left
        std::vector<Vec2> uvs;      // on the atlas
        std::vector<Color> colors;
    };

    static void describe(Class<UILabel4Emoji>& c) {
        c.base<Label>().copiesWhole();
        c.reads<&UILabel4Emoji::emojiOffsetLeft>("mEmojiOffsetLeft");
        c.reads<&UILabel4Emoji::emojiOffsetRight>("mEmojiOffsetRight");
        c.reads<&UILabel4Emoji::emojiOffsetTop>("mEmojiOffsetTop");
        c.reads<&UILabel4Emoji::emojiOffsetBottom>("mEmojiOffsetBottom");
    }
    Link<TextureWidget> mEmojiTexture{"mEmojiTexture"};
    int emojiOffsetLeft = 0, emojiOffsetRight = 0, emojiOffsetTop = 0, emojiOffsetBottom = 0;  // relative to the label
    EmojiAlignment emojiAlignment = EmojiAlignment::Center;

    float emojiScale() const { return m_emojiScale; }
    void setEmojiScale(float scale) { m_emojiScale = std::clamp(scale, 0.0f, 3.0f); }

    bool canSupportEmoji() const override { return true; }
    bool hasEmojis() const;  // also true for stickers
    Pictures printEmojis() const;

    void start() override;
    void update() override;

private:
    float m_emojiScale = 1;
    std::string m_shown;  // the text that the texture was set for
};

// How a message looks in a balloon that adapts to its size: a sticker, or text with emojis.
struct MessageLook {
    bool hasPicture = false;
    Vec2 size;  // 0, 0 if the message has no such part
};
MessageLook SetEmoticonSprite(Sprite* sprite, std::string_view text);  // hides the sprite if `text` is no sticker
MessageLook SetEmojiLabel(UILabel4Emoji* label, std::string_view text, int maxWidth);

}  // namespace game
