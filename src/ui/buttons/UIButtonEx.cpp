/*
 * Adds gray looks, press events and access to sub-widgets to the toolkit's button. State changes
 * go through setState, which sets the target sprite's grayscale and broadcasts the state to the
 * components below. Presses and clicks go through RunCallbacks, which doesn't let callbacks nest.
 * Titles, icons and images share one lookup: getters use Find, and setters use FindOrMake, which
 * may create a missing widget.
 */
#include "ui/buttons/UIButtonEx.h"

#include "engine/Named.h"
#include "ui/buttons/UIXButton.h"

namespace game {

// States

void UIButtonEx::onInit() {
    // Remembered for the normal state, since setState overwrites the sprite's grayscale.
    const auto* sprite = tweenTarget ? tweenTarget->get<Sprite>() : nullptr;
    m_normalGray = sprite && sprite->grayscale;
}
bool UIButtonEx::isEnabled() const {
    // With the option on, the flag lives in m_isEnabled and the base class isn't told of it, so
    // the component itself must be enabled too.
    return allowOnClickEventWhenDisabled ? enabled() && m_isEnabled : Button::isEnabled();
}
void UIButtonEx::setIsEnabled(bool enabled) {
    if (!allowOnClickEventWhenDisabled) return Button::setIsEnabled(enabled);
    // Compared before m_isEnabled is written, because isEnabled reads it. An unchanged value
    // causes no new broadcast.
    const bool changed = isEnabled() != enabled;
    m_isEnabled = enabled;
    if (changed) setState(enabled ? ButtonState::Normal : ButtonState::Disabled);
}
void UIButtonEx::setState(ButtonState state, bool instant) {
    Button::setState(state, instant);
    // Indexed by ButtonState, so the entries must stay in the order of its values: normal, hover,
    // pressed, disabled.
    const bool grays[] = {m_normalGray, hoverGray, pressedGray, disabledGray};
    if (auto* sprite = tweenTarget ? tweenTarget->get<Sprite>() : nullptr) {
        sprite->grayscale = grays[static_cast<std::size_t>(state)];
    }
    object().broadcast("ChangeButtonState", UIButtonStateParam{this, state, instant});
}

// Touches

template <class Call>
void UIButtonEx::RunCallbacks(const Call& call) {
    // While a callback runs, a further press or click is dropped, such as one that the callback
    // itself causes.
    if (current || IsSideMouseButton()) return;
    current = Ref<Button>(*this);
    call(isEnabled() || allowOnClickEventWhenDisabled);
    current = nullptr;
}
void UIButtonEx::touchPressed(bool down) {
    if (m_allowPressedState && isEnabled() && tweenTarget) setState(down ? ButtonState::Pressed : ButtonState::Normal);
    RunCallbacks([&](bool mayAnswer) {
        if (mayAnswer) (down ? onPress : onRelease)();
        onPressGlobal(*this, down);
    });
}
void UIButtonEx::touchClicked() {
    RunCallbacks([&](bool mayAnswer) {
        if (mayAnswer) onClick();
        onClickGlobal(*this);
    });
}
void UIButtonEx::touchDraggedOver(SceneObject* dragged) {
    if (m_allowPressedState) Button::touchDraggedOver(dragged);
}
void UIButtonEx::touchDraggedOut(SceneObject* dragged) {
    if (m_allowPressedState) Button::touchDraggedOut(dragged);
}

// Pictures and titles

std::vector<Ref<Widget>> UIButtonEx::SubWidgets() const {
    if (!subWidgets.empty()) return subWidgets;
    std::vector<Ref<Widget>> below;
    for (Widget* widget : object().getAll<Widget>(true)) {
        // The button's own widget is left out, so that kAll doesn't write to it.
        if (&widget->object() != &object()) below.emplace_back(widget);
    }
    return below;
}
Widget* UIButtonEx::SubWidgetAt(int index) const {
    const auto widgets = SubWidgets();
    return index >= 0 && index < static_cast<int>(widgets.size()) ? widgets[static_cast<std::size_t>(index)].get()
                                                                  : nullptr;
}
template <class T>
std::vector<T*> UIButtonEx::Find(int index) const {
    // An index counts widgets of all kinds: with a sprite at 0 and a label at 1, Find<Label>(0) is
    // empty and Find<Label>(1) has the label.
    std::vector<T*> found;
    if (index == kAll) {
        for (const auto& widget : SubWidgets()) {
            if (T* match = dynamic_cast<T*>(widget.get())) found.push_back(match);
        }
    } else if (T* one = GetSubWidget<T>(index)) {
        found.push_back(one);
    }
    return found;
}
template <class T>
std::vector<T*> UIButtonEx::FindOrMake(int index, const char* name) {
    // Stays true once the button was found empty. Otherwise the first title made would keep an
    // icon from being made after it.
    m_makesSubWidgets |= SubWidgets().empty();
    auto found = Find<T>(index);
    if (!found.empty() || !m_makesSubWidgets) return found;
    // kAll appends: after a title at 0, the icon goes to 1. A given index may leave gaps: index 2
    // in an empty list makes three entries, of which 0 and 1 stay null.
    const auto place = index == kAll ? subWidgets.size() : static_cast<std::size_t>(std::max(index, 0));
    if (place >= subWidgets.size()) subWidgets.resize(place + 1);
    if (subWidgets[place]) return {};  // taken by a widget of another kind
    T& made = (new SceneObject(name, &object()))->add<T>();
    subWidgets[place] = Ref<Widget>(made);
    return {&made};
}

std::string UIButtonEx::GetTitleText(int index) const {
    const auto labels = Find<Label>(index);
    return labels.empty() ? std::string() : labels.front()->text;
}
void UIButtonEx::SetTitleText(std::string_view text, int index) {
    for (Label* label : FindOrMake<Label>(index, "title")) label->text = text;
}
std::string UIButtonEx::GetIconSpriteName(int index) const {
    const auto sprites = Find<Sprite>(index);
    return sprites.empty() ? std::string() : sprites.front()->spriteName;
}
void UIButtonEx::SetIconSpriteName(std::string_view spriteName, int index) {
    for (Sprite* sprite : FindOrMake<Sprite>(index, "icon")) sprite->spriteName = spriteName;
}
Texture* UIButtonEx::GetImageTexture(int index) const {
    const auto images = Find<TextureWidget>(index);
    return images.empty() ? nullptr : images.front()->texture.get();
}
void UIButtonEx::SetImageTexture(Texture* texture, int index) {
    for (TextureWidget* image : FindOrMake<TextureWidget>(index, "image")) image->texture = texture;
}

static const Named<UIButtonEx> s_named;

}  // namespace game
