#include "ui/controls/UILabel4Emoji.h"

#include "data/shown/EmojiProvider.h"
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
    texture.alpha = 0;
    texture.pivot = pivot;
    texture.setAnchor(&object(), emojiOffsetLeft, emojiOffsetBottom, emojiOffsetRight, emojiOffsetTop);
    texture.updateAnchors();
    texture.setAnchor(nullptr);  // it keeps this place
}
void UILabel4Emoji::update() {
    if (!mEmojiTexture || text == m_shown) return;
    m_shown = text;
    const auto found = EmojiProvider::Instance().GetMatches(text);
    const bool shows = !found.empty() && !found.front()->IsSticker();
    if (shows) mEmojiTexture->textureName = found.front()->symbol.atlasName;
    mEmojiTexture->alpha = shows ? 1.0f : 0.0f;
}

}  // namespace game
