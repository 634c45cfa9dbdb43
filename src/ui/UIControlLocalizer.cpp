/*
 * Puts localized text, sprites or textures on controls by key. A new key or a change of language
 * marks the localizer as stale, and Refresh then calls the subclass's Show, which reports whether
 * the key was known. Inactive objects stay marked and catch up when they are enabled.
 */
#include "ui/UIControlLocalizer.h"

#include "data/LocalizedSprite.h"
#include "data/QdtText.h"
#include "engine/Named.h"
#include "engine/Widgets.h"

namespace game {

void UIControlLocalizer::SetKey(std::string_view key) {
    if (key == Key()) return;
    m_key = std::string(key);
    SetRefresh();
}

void UIControlLocalizer::SetRefresh() {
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

// The window's own code has the first frame to itself.
void UIControlLocalizer::Refresh() {
    // The mark goes only when Show finds the key, so an unknown key is tried again at the next
    // enabling. Before start, or with an empty key, nothing is drawn and the mark stays.
    if (m_started && m_needRefresh && !Key().empty()) m_needRefresh = !Show(Key());
}

bool UILabelLocalizer::Show(std::string_view key) {
    const auto text = QdtText::GetText(key);
    // An unknown key is shown as it stands, and the false result keeps the refresh pending.
    if (Label* const label = object().get<Label>()) label->text = text.value_or(key);
    return text.has_value();
}
bool UIInputLocalizer::Show(std::string_view key) {
    const auto text = QdtText::GetText(key);
    if (Input* const input = object().get<Input>()) input->defaultText = text.value_or(key);
    return text.has_value();
}
bool UISpriteLocalizer::Show(std::string_view key) {
    Sprite* const sprite = object().get<Sprite>();
    const bool known = Util::SpriteTo(sprite, key);
    // Without this an unknown key would leave the former picture standing.
    if (sprite && !known) sprite->spriteName.clear();
    return known;
}
bool UITextureLocalizer::Show(std::string_view key) {
    TextureWidget* const widget = object().get<TextureWidget>();
    const bool known = Util::TextureTo(widget, key);
    if (widget && !known) {
        widget->texture = nullptr;
        widget->textureName.clear();
    }
    return known;
}

static const Named<UILabelLocalizer> s_label;
static const Named<UIInputLocalizer> s_input;
static const Named<UISpriteLocalizer> s_sprite;
static const Named<UITextureLocalizer> s_texture;

}  // namespace game
