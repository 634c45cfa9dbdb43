/*
 * Applies the state of a UIButtonEx to the component's own object or to the objects it links.
 * ChangeButtonState first makes sure that OnInit has read the template's look. OnChangeState then
 * picks an entry by the state's value: a list of objects to show, a colour to tween to, or a
 * sprite name with its grayscale.
 */
#include "ui/buttons/UIButtonState.h"

#include "data/shown/FontColor.h"
#include "engine/Named.h"
#include "engine/WidgetTween.h"

namespace game {

void UIButtonStateBase::Init() {
    // onEnable and the first message both come here. Whichever is first reads the look before this
    // component has changed it.
    if (!std::exchange(m_inited, true)) OnInit();
}
void UIButtonStateBase::ChangeButtonState(const UIButtonStateParam& param) {
    Init();
    OnChangeState(param);
}

void UIButtonStateActive::OnChangeState(const UIButtonStateParam& param) {
    // The order must match the values of ButtonState, as in the tables of the other two classes.
    const Links<SceneObject>* const lists[] = {&stateDefault, &stateHover, &statePressed, &stateDisabled};
    const auto* shown = lists[static_cast<std::size_t>(param.state)];
    if (param.state == ButtonState::Hover && stateHover.empty()) shown = &stateDefault;
    for (const auto* list : lists) {
        for (const auto& each : *list) {
            if (each) each->setActive(list == shown);
        }
    }
}

void UIButtonStateColor::OnInit() {
    if (const auto* widget = object().get<Widget>()) m_stateDefault = widget->color;
}
void UIButtonStateColor::OnChangeState(const UIButtonStateParam& param) {
    if (!object().get<Widget>()) return;
    const Color colors[] = {m_stateDefault, stateHover, statePressed, stateDisabled};
    Color color = colors[static_cast<std::size_t>(param.state)];
    if (blendButtonColor) color = Util::MultiplyColor(color, param.button->colorOf(param.state));
    tweenColor(object(), color, param.immediate ? 0 : param.button->duration);
}

void UIButtonStateSprite::OnInit() {
    const auto* sprite = object().get<Sprite>();
    if (!sprite) return;
    m_stateDefault = sprite->spriteName;
    m_stateGrayscaleDefault = sprite->grayscale;
}
void UIButtonStateSprite::OnChangeState(const UIButtonStateParam& param) {
    auto* sprite = object().get<Sprite>();
    if (!sprite) return;
    const struct {
        const std::string& name;
        bool grayscale;
    } looks[] = {{m_stateDefault, m_stateGrayscaleDefault},
                 {stateHover->empty() ? m_stateDefault : stateHover.value, stateGrayscaleHover},
                 {statePressed, stateGrayscalePressed},
                 {stateDisabled, stateGrayscaleDisabled}};
    const auto& look = looks[static_cast<std::size_t>(param.state)];
    // A name that is already shown is skipped, so makePixelPerfect runs only when the sprite
    // really changes.
    if (!look.name.empty() && look.name != sprite->spriteName) {
        sprite->spriteName = look.name;
        if (param.button->pixelSnap) sprite->makePixelPerfect();
    }
    // Set even if the name was kept, so a state can differ by its gray alone.
    sprite->grayscale = look.grayscale;
}

static const Named<UIButtonStateActive> s_active;
static const Named<UIButtonStateColor> s_color;
static const Named<UIButtonStateSprite> s_sprite;

}  // namespace game
