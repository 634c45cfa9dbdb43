// Decorators say how one object of a control looks in each of the control's states: its picture, colour or size, or
// which objects are shown. Each has a list of elements, of which the last one whose state is on applies. With this list
// a disabled button shows btn_off, pressed or not:
//     Normal, Pressed=btn_down, Disabled=btn_off
// An element without a value stands for the template's look. A UIXDecoReceiver on the same object tells the decorator
// which states are on.
#pragma once
#include <vector>

#include "engine/Widgets.h"

namespace game {

class UIXDecoReceiver;

enum class EnumDecoStateID {
    _Unused,
    Normal,
    Checked,
    Hover,
    Highlight,
    Pressed,
    Disabled,
    Extend01,
    Extend02,
    Extend03,
    Extend04
};

// The states that are on at the same time.
class DecoStates {
public:
    constexpr DecoStates() = default;
    constexpr DecoStates(EnumDecoStateID state) { Add(state); }
    constexpr DecoStates(std::initializer_list<EnumDecoStateID> states) {
        for (const EnumDecoStateID state : states) Add(state);
    }
    constexpr void Add(EnumDecoStateID state) { m_bits |= Bit(state); }
    constexpr bool Has(EnumDecoStateID state) const { return m_bits & Bit(state); }
    constexpr bool Empty() const { return m_bits == 0; }
    bool operator==(const DecoStates&) const = default;

private:
    static constexpr unsigned Bit(EnumDecoStateID state) {  // 0 for a value that is no state
        const bool valid = state >= EnumDecoStateID::Normal && state <= EnumDecoStateID::Extend04;
        return valid ? 1u << static_cast<unsigned>(state) : 0;
    }
    unsigned m_bits = 0;
};

struct DecoElemBase {
    EnumDecoStateID elemID = EnumDecoStateID::Normal;
    bool useDefaultValue = false;
};
template <class Value>
struct DecoElem : DecoElemBase {
    DecoElem() = default;
    DecoElem(EnumDecoStateID state, Value value) : DecoElemBase{state}, elemValue(std::move(value)) {}
    explicit DecoElem(EnumDecoStateID state) : DecoElemBase{state, true} {}
    Value elemValue{};
};
template <class Value>
using DecoElems = std::vector<DecoElem<Value>>;
// A value is a text, "true" or "false", a colour such as FF8000, or one number as the size on all axes.
bool readSetting(DecoElems<std::string>& elems, std::string_view text);
bool readSetting(DecoElems<bool>& elems, std::string_view text);
bool readSetting(DecoElems<Color>& elems, std::string_view text);
bool readSetting(DecoElems<Vec3>& elems, std::string_view text);

class UIXDecoratorBase : public Component {
public:
    Setting<int> m_tweenMethod{"m_tweenMethod"};  // 0 to 5: linear; ease in, out, both; bounce in, out
    Setting<float> m_playTime{"m_playTime"};      // seconds; what can't be tweened changes at once

    virtual int SortingOrder() const { return 1; }  // higher ones are played first
    virtual bool CanPlayImmediateOnly() const { return true; }
    EnumDecoStateID LastPlayedID() const { return m_lastPlayedID; }
    float PlayTime() const { return CanPlayImmediateOnly() ? 0 : m_playTime.value; }

    void Initialize();  // the first call remembers the template's look
    bool Initialized() const { return m_inited; }
    void SaveDefaultValue();
    void SetDefaultState();
    void PlayState(DecoStates states, bool immediate);  // keeps the look if there is no element for any of them
    void start() override;

protected:
    virtual std::size_t ElemCount() const = 0;
    virtual const DecoElemBase& GetElem(std::size_t index) const = 0;
    virtual void OnSaveDefaultValue() {}
    virtual void OnChangeDefaultState() = 0;
    virtual void OnChangeState(std::size_t elem, bool immediate) = 0;
    UIXDecoReceiver* MyReceiver() const;
    template <class T>
    T* Target() const {
        return object().get<T>();
    }

private:
    bool m_inited = false;
    EnumDecoStateID m_lastPlayedID = EnumDecoStateID::_Unused;
};

// A decorator whose elements are values of one property.
template <class Value>
class UIXValueDecorator : public UIXDecoratorBase {
public:
    Setting<DecoElems<Value>> m_elems{"m_elems"};
    Value DefaultValue{};

protected:
    std::size_t ElemCount() const override { return m_elems->size(); }
    const DecoElemBase& GetElem(std::size_t index) const override { return m_elems.value[index]; }
    const Value& ValueOf(std::size_t elem) const {
        const auto& chosen = m_elems.value[elem];
        return chosen.useDefaultValue ? DefaultValue : chosen.elemValue;
    }
};

// Shows and hides objects, one for each element. The object of the element that applies takes its value, the others the
// opposite of theirs: with "Normal=true, Pressed=true" the first is shown normally, the second while pressed.
class UIXActiveDecorator final : public UIXValueDecorator<bool> {
public:
    Links<SceneObject> m_objects{"m_objects"};  // one for each element
    void AddElem(EnumDecoStateID state, SceneObject& target, bool elemActive = true);
    int SortingOrder() const override { return 2; }

protected:
    void OnChangeDefaultState() override;
    void OnChangeState(std::size_t elem, bool immediate) override;

private:
    void Apply(EnumDecoStateID state, bool on);
};

class UIXScaleDecorator final : public UIXValueDecorator<Vec3> {
public:
    UIXScaleDecorator() { DefaultValue = {1, 1, 1}; }
    bool CanPlayImmediateOnly() const override { return false; }

protected:
    void OnSaveDefaultValue() override;
    void OnChangeDefaultState() override;
    void OnChangeState(std::size_t elem, bool immediate) override;
};

class UIXSpriteDecorator final : public UIXValueDecorator<std::string> {
public:
    Setting<bool> m_pixelSnap{"m_pixelSnap"};  // the sprite takes its picture's own size

protected:
    void OnSaveDefaultValue() override;
    void OnChangeDefaultState() override { Apply(DefaultValue); }
    void OnChangeState(std::size_t elem, bool immediate) override;

private:
    void Apply(const std::string& spriteName);
};

class UIXSpriteGrayscaleDecorator final : public UIXValueDecorator<bool> {
protected:
    void OnSaveDefaultValue() override;
    void OnChangeDefaultState() override;
    void OnChangeState(std::size_t elem, bool immediate) override;
};

class UIXWidgetColorDecorator final : public UIXValueDecorator<Color> {
public:
    Setting<bool> m_useRootColorTone{"m_useRootColorTone"};  // multiplies by the colour of the control's widget
    Setting<bool> m_useAsColorTone{"m_useAsColorTone"};      // multiplies by the template's own colour
    bool CanPlayImmediateOnly() const override { return false; }

protected:
    void OnSaveDefaultValue() override;
    void OnChangeDefaultState() override;
    void OnChangeState(std::size_t elem, bool immediate) override;
};

}  // namespace game
