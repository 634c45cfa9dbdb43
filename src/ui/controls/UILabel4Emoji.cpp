/*
 * Finds the emojis and stickers in a text through EmojiProvider and prepares the widgets that draw
 * them. The label's update gives its texture widget the atlas of the emojis, while printEmojis
 * computes where each picture goes. For message balloons, SetEmoticonSprite handles a text that is
 * a sticker and SetEmojiLabel one that is not; both return the size that the balloon needs.
 */
#include "ui/controls/UILabel4Emoji.h"

#include "data/shown/EmojiProvider.h"
#include "engine/Bound.h"
#include "engine/Frame.h"
#include "engine/Log.h"

namespace game {

bool UILabel4Emoji::hasEmojis() const {
    return !EmojiProvider::Instance().GetMatches(text).empty();
}

UILabel4Emoji::Pictures UILabel4Emoji::printEmojis() const {
    Pictures pictures;
    if (!EmojiProvider::Instance().HasEmoji(text)) return pictures;
    TextPrinter printer(*this);
    printer.emojiProvider = [](const std::string& all, std::size_t at) {
        return EmojiProvider::Instance().MatchEmoji(all, at);
    };
    printer.emojiAlignment = emojiAlignment;
    printer.emojiScale = m_emojiScale;
    printer.printEmojis(text, pictures.corners, &pictures.uvs, &pictures.colors);
    return pictures;
}

void UILabel4Emoji::start() {
    Label::start();
    if (!mEmojiTexture) {
        log("Error: [UILabel4Emoji] Cannot Find EmojiTexture on " + object().name);
        return;
    }
    TextureWidget& texture = *mEmojiTexture;
    texture.setEnabled(true);
    // Invisible until update finds an emoji. An empty text equals the initial m_shown, so update
    // returns early and relies on this value.
    texture.alpha = 0;
    texture.pivot = pivot;
    texture.setAnchor(&object(), emojiOffsetLeft, emojiOffsetBottom, emojiOffsetRight, emojiOffsetTop);
    // The anchors must be applied before the next line drops them, or the offsets would have no
    // effect.
    texture.updateAnchors();
    texture.setAnchor(nullptr);  // the texture stays where it is now
}
void UILabel4Emoji::update() {
    if (!mEmojiTexture || text == m_shown) return;
    m_shown = text;
    const auto found = EmojiProvider::Instance().GetMatches(text);
    // Stickers don't count here. One texture widget has one atlas, so the first emoji decides for
    // the whole text.
    const auto emoji = std::ranges::find(found, false, &EmojiVO::IsSticker);
    if (emoji != found.end()) mEmojiTexture->textureName = (*emoji)->symbol.atlasName;
    mEmojiTexture->alpha = emoji != found.end() ? 1.0f : 0.0f;
}

// Shows the pictures of an animated sticker in turn.
class StickerAnimation final : public Component {
public:
    Bound<Sprite> sprite{""};
    void Play(const EmojiVO& sticker) {
        m_frames = sticker.Frames;
        m_framesPerSecond = sticker.FPS;
        m_begin = frame().time;
    }
    void update() override {
        // This also keeps the modulo below from dividing by zero.
        if (m_frames.empty()) return;
        // With 4 frames at 8 per second, 0.75 seconds give 6, and 6 % 4 shows the frame at index
        // 2.
        const auto passed = static_cast<std::size_t>((frame().time - m_begin) * m_framesPerSecond);
        sprite->spriteName = m_frames[passed % m_frames.size()];
    }

private:
    std::vector<std::string> m_frames;
    int m_framesPerSecond = 0;
    double m_begin = 0;
};

MessageLook SetEmoticonSprite(Sprite* sprite, std::string_view text) {
    const EmojiVO* const sticker = sprite ? EmojiProvider::Instance().FindEmoticon(text) : nullptr;
    if (sprite) sprite->setEnabled(sticker != nullptr);
    if (!sticker) return {};
    sprite->atlasName = sticker->symbol.atlasName;
    sprite->spriteName = sticker->symbol.spriteName;
    sprite->object().getOrAdd<StickerAnimation>().Play(*sticker);
    return {true, {sticker->symbol.width, sticker->symbol.height}};
}
MessageLook SetEmojiLabel(UILabel4Emoji* label, std::string_view text, int maxWidth) {
    if (!label) return {};
    const auto found = EmojiProvider::Instance().GetMatches(text);
    const bool isSticker = std::ranges::any_of(found, &EmojiVO::IsSticker);
    // The full width comes first, because the text has to be measured with the room it may take.
    // Afterwards the label shrinks to its text: 120.4 printed of at most 300 become 121.
    label->width = maxWidth;
    label->text = isSticker ? "" : text;
    if (isSticker) return {};
    const Vec2 printed = label->printedSize();
    label->width = std::min(maxWidth, static_cast<int>(std::ceil(printed.x)));
    return {!found.empty(), {static_cast<float>(label->width), printed.y}};
}

}  // namespace game
