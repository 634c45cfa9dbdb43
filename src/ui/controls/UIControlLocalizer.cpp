/*
 * Puts the text or picture of a key on the widget of the same object. SetKey, SetRefresh, start
 * and onEnable all lead to Refresh, which calls the subclass's Show only if a refresh is due. The
 * flag m_needRefresh carries a request over the time in which the widget is inactive.
 */
#include "ui/controls/UIControlLocalizer.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "engine/Widgets.h"

namespace game {

void UIControlLocalizer::SetKey(std::string_view key) {
    // Setting the same key again doesn't refresh, so whatever the window has put there since
    // stays.
    if (key == Key()) return;
    m_key = std::string(key);
    SetRefresh();
}

void UIControlLocalizer::SetRefresh() {
    // If the object is inactive, the flag stays set until onEnable acts on it.
    m_needRefresh = true;
    if (active()) Refresh();
}

void UIControlLocalizer::OnChangeLocalizing() {
    for (const SceneObject* root : rootObjects()) {
        for (UIControlLocalizer* localizer : root->getAll<UIControlLocalizer>(true)) localizer->SetRefresh();
    }
}

void UIControlLocalizer::start() {
    m_started = true;
    Refresh();
}
void UIControlLocalizer::onEnable() {
    Refresh();
}

// Does nothing before start(), so that the window's own code has the first frame to itself.
void UIControlLocalizer::Refresh() {
    // An empty key returns before the flag is cleared, and leaves the widget's content alone.
    if (!m_started || !m_needRefresh || Key().empty()) return;
    m_needRefresh = false;
    Show(Key());
}

void UILabelLocalizer::Show(std::string_view key) {
    Util::TextTo(object().get<Label>(), key);
}
void UIInputLocalizer::Show(std::string_view key) {
    Util::TextTo(object().get<Input>(), key);
}
void UISpriteLocalizer::Show(std::string_view key) {
    Sprite* const sprite = object().get<Sprite>();
    // Without this, the picture of the previous key would remain when the new key has none.
    if (sprite && !Util::SpriteTo(sprite, key)) sprite->spriteName.clear();
}
void UITextureLocalizer::Show(std::string_view key) {
    TextureWidget* const widget = object().get<TextureWidget>();
    if (!widget || Util::TextureTo(widget, key)) return;
    widget->texture = nullptr;
    widget->textureName.clear();
}

static const Named<UILabelLocalizer> s_label;
static const Named<UIInputLocalizer> s_input;
static const Named<UISpriteLocalizer> s_sprite;
static const Named<UITextureLocalizer> s_texture;

}  // namespace game
