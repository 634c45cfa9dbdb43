/*
 * Turns a template's element lists into looks and plays them on the decorator's object. The
 * readSetting overloads share ReadElems, so their lists follow one syntax. Initialize has to come
 * first: it lets a subclass store the look that SetDefaultState brings back, and until then
 * PlayState, SetDefaultState and SaveDefaultValue do nothing. PlayState picks one element and
 * passes its index to the subclass's OnChangeState. Scale and colour go through a tween, while
 * pictures, greyscale and visibility change at once.
 */
#include "ui/buttons/UIXDecoratorBase.h"

#include "core/text/Text.h"
#include "data/shown/FontColor.h"
#include "engine/Named.h"
#include "engine/WidgetTween.h"
#include "ui/buttons/UIXDecoController.h"

namespace game {

// Reads elements from a template's file: "Normal, Pressed=btn_down"

static std::optional<EnumDecoStateID> StateOf(std::string_view name) {
    // A name's index is its enum value, so this order must match EnumDecoStateID: "Pressed" is at
    // 5, as is EnumDecoStateID::Pressed. The empty name holds the place of _Unused and is refused
    // below.
    static constexpr std::string_view kNames[] = {"",          "Normal",   "Checked",  "Hover",
                                                  "Highlight", "Pressed",  "Disabled", "Extend01",
                                                  "Extend02",  "Extend03", "Extend04"};
    const auto found = std::ranges::find(kNames, name);
    if (name.empty() || found == std::end(kNames)) return std::nullopt;
    return static_cast<EnumDecoStateID>(found - std::begin(kNames));
}

template <class Value, class Read>
static bool ReadElems(DecoElems<Value>& elems, std::string_view text, const Read& read) {
    elems.clear();
    for (std::string_view part; !text.empty();) {
        part = text.substr(0, text.find(','));
        // Drops the part and its comma; min covers a last part without one. For "Normal,
        // Pressed=btn_down" 7 characters go first, then the remaining 17, where size + 1 would be
        // 18.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        const auto equals = part.find('=');
        const auto state = StateOf(Trim(part.substr(0, equals)));
        // An unknown or empty name fails the whole list, though elements read before it stay in
        // elems.
        if (!state) return false;
        if (equals == part.npos) {
            elems.push_back(DecoElem<Value>(*state));
        } else if (const std::optional<Value> value = read(Trim(part.substr(equals + 1)))) {
            elems.push_back({*state, *value});
        } else {
            return false;
        }
    }
    return true;
}
bool readSetting(DecoElems<std::string>& elems, std::string_view text) {
    return ReadElems(elems, text, [](std::string_view value) { return std::optional(std::string(value)); });
}
bool readSetting(DecoElems<bool>& elems, std::string_view text) {
    // Only the exact text "true" counts as true; other values read as false instead of failing.
    return ReadElems(elems, text, [](std::string_view value) -> std::optional<bool> { return value == "true"; });
}
bool readSetting(DecoElems<Color>& elems, std::string_view text) {
    return ReadElems(elems, text, Util::HexStringToColor);
}
bool readSetting(DecoElems<Vec3>& elems, std::string_view text) {
    return ReadElems(elems, text, [](std::string_view value) -> std::optional<Vec3> {
        const auto scale = readReal(value);
        return scale ? std::optional(Vec3(static_cast<float>(*scale))) : std::nullopt;
    });
}

// What all decorators share

UIXDecoReceiver* UIXDecoratorBase::MyReceiver() const {
    return object().get<UIXDecoReceiver>();
}
static Ease MethodOf(const UIXDecoratorBase& decorator) {
    static constexpr Ease kMethods[] = {Ease::Linear,    Ease::InSine,   Ease::OutSine,
                                        Ease::InOutSine, Ease::InBounce, Ease::OutBounce};
    // A negative setting becomes a huge unsigned number here, so one comparison catches both ends
    // and gives Linear.
    const auto method = static_cast<std::size_t>(decorator.m_tweenMethod.value);
    return method < std::size(kMethods) ? kMethods[method] : Ease::Linear;
}

void UIXDecoratorBase::Initialize() {
    if (!std::exchange(m_inited, true)) OnSaveDefaultValue();
}
void UIXDecoratorBase::SaveDefaultValue() {
    if (m_inited) OnSaveDefaultValue();
}
void UIXDecoratorBase::SetDefaultState() {
    if (!m_inited) return;
    // Has to run before the reset, because UIXActiveDecorator looks up LastPlayedID() to know what
    // to undo.
    OnChangeDefaultState();
    m_lastPlayedID = EnumDecoStateID::_Unused;
}
void UIXDecoratorBase::PlayState(DecoStates states, bool immediate) {
    if (!m_inited) return;
    // Goes from the last element to the first, so later ones win. With "Normal, Pressed=btn_down,
    // Disabled=btn_off" and the states Normal and Pressed on, index 2 is passed over and index 1
    // is played.
    for (std::size_t elem = ElemCount(); elem-- > 0;) {
        const EnumDecoStateID state = GetElem(elem).elemID;
        if (!states.Has(state)) continue;
        OnChangeState(elem, immediate);
        m_lastPlayedID = state;
        return;
    }
}

// Registers a decorator that was added after its receiver had collected the others.
void UIXDecoratorBase::start() {
    UIXDecoReceiver* receiver = MyReceiver();
    if (!m_inited && receiver && receiver->Started()) receiver->RegisterDecorator(*this);
}

// The kinds of decorators

void UIXActiveDecorator::AddElem(EnumDecoStateID state, SceneObject& target, bool elemActive) {
    // Pads or cuts the links to the number of elements, so that the new object and the new element
    // get the same index.
    m_objects.resize(m_elems->size());
    m_objects.emplace_back(target);
    m_elems.value.push_back({state, elemActive});
}
// With on set, objects whose element has this state take its value and the others the opposite;
// without it, the reverse. For "Normal=true, Pressed=true", applying Pressed with true hides the
// first and shows the second, and with false shows the first and hides the second.
void UIXActiveDecorator::Apply(EnumDecoStateID state, bool on) {
    for (std::size_t i = 0; i < std::min(m_objects.size(), m_elems->size()); ++i) {
        const auto& elem = m_elems.value[i];
        if (m_objects[i]) m_objects[i]->setActive((elem.elemID == state) == on ? elem.elemValue : !elem.elemValue);
    }
}
void UIXActiveDecorator::OnChangeState(std::size_t elem, bool) {
    Apply(GetElem(elem).elemID, true);
}
void UIXActiveDecorator::OnChangeDefaultState() {
    if (LastPlayedID() != EnumDecoStateID::_Unused) Apply(LastPlayedID(), false);
}

void UIXScaleDecorator::OnSaveDefaultValue() {
    DefaultValue = object().localScale;
}
void UIXScaleDecorator::OnChangeState(std::size_t elem, bool immediate) {
    const Vec3& scale = ValueOf(elem);
    tweenScale(object(), scale, immediate || scale == object().localScale ? 0 : PlayTime(), MethodOf(*this));
}
void UIXScaleDecorator::OnChangeDefaultState() {
    if (Target<TweenScale>()) tweenScale(object(), DefaultValue, 0);
}

void UIXSpriteDecorator::OnSaveDefaultValue() {
    if (const auto* sprite = Target<Sprite>()) DefaultValue = sprite->spriteName;
}
void UIXSpriteDecorator::OnChangeState(std::size_t elem, bool) {
    if (!ValueOf(elem).empty()) Apply(ValueOf(elem));
}
void UIXSpriteDecorator::Apply(const std::string& spriteName) {
    auto* sprite = Target<Sprite>();
    if (!sprite) return;
    sprite->spriteName = spriteName;
    // Comes after the new name, as the size is taken from that picture.
    if (m_pixelSnap) sprite->makePixelPerfect();
}

void UIXSpriteGrayscaleDecorator::OnSaveDefaultValue() {
    if (const auto* sprite = Target<Sprite>()) DefaultValue = sprite->grayscale;
}
void UIXSpriteGrayscaleDecorator::OnChangeState(std::size_t elem, bool) {
    if (auto* sprite = Target<Sprite>()) sprite->grayscale = ValueOf(elem);
}
void UIXSpriteGrayscaleDecorator::OnChangeDefaultState() {
    if (auto* sprite = Target<Sprite>()) sprite->grayscale = DefaultValue;
}

void UIXWidgetColorDecorator::OnSaveDefaultValue() {
    const auto* widget = Target<Widget>();
    DefaultValue = widget ? widget->color : Color();
}
void UIXWidgetColorDecorator::OnChangeState(std::size_t elem, bool immediate) {
    const auto* widget = Target<Widget>();
    if (!widget) return;
    // The tone reads elemValue itself: for an element without a value, ValueOf would give
    // DefaultValue, which would then be multiplied by itself.
    Color color = m_useAsColorTone ? Util::MultiplyColor(m_elems.value[elem].elemValue, DefaultValue) : ValueOf(elem);
    const Widget* owner = m_useRootColorTone && MyReceiver() ? MyReceiver()->OwnerWidget() : nullptr;
    // A widget that is itself the owner is left out, or each play would multiply its current
    // colour in again. The owner's colour is read at this moment, so a later change of it has no
    // effect here until the next play.
    if (owner && owner != widget) color = Util::MultiplyColor(color, owner->color);
    tweenColor(object(), color, immediate || color == widget->color ? 0 : PlayTime(), MethodOf(*this));
}
void UIXWidgetColorDecorator::OnChangeDefaultState() {
    if (Target<TweenColor>()) tweenColor(object(), DefaultValue, 0);
}

static const Named<UIXActiveDecorator> s_active;
static const Named<UIXScaleDecorator> s_scale;
static const Named<UIXSpriteDecorator> s_sprite;
static const Named<UIXSpriteGrayscaleDecorator> s_grayscale;
static const Named<UIXWidgetColorDecorator> s_color;

}  // namespace game
