// Components that change what lies below a UIButtonEx when the button is pressed or disabled.
#pragma once
#include "ui/buttons/UIButtonEx.h"

namespace game {

class UIButtonStateBase : public Component {
public:
    static void describe(Class<UIButtonStateBase>& c) {
        c.message<&UIButtonStateBase::ChangeButtonState>("ChangeButtonState");
    }
    void ChangeButtonState(const UIButtonStateParam& param);
    void onEnable() override { Init(); }

protected:
    virtual void OnInit() {}  // called once, while the object has the template's look: that of the normal state
    virtual void OnChangeState(const UIButtonStateParam& param) = 0;

private:
    void Init();
    bool m_inited = false;
};

// Shows the objects of the button's state. If there are none for hover, those of the normal state are shown.
class UIButtonStateActive final : public UIButtonStateBase {
public:
    Links<SceneObject> stateDefault{"stateDefault"}, stateHover{"stateHover"};
    Links<SceneObject> statePressed{"statePressed"}, stateDisabled{"stateDisabled"};

protected:
    void OnChangeState(const UIButtonStateParam& param) override;
};

class UIButtonStateColor final : public UIButtonStateBase {
public:
    Setting<bool> blendButtonColor{"blendButtonColor"};  // multiplies by the button's own colour for the state
    Setting<Color> stateHover{"stateHover"}, statePressed{"statePressed"}, stateDisabled{"stateDisabled"};
    void ChangeDefaultStateColor(const Color& color) { m_stateDefault = color; }

protected:
    void OnInit() override;
    void OnChangeState(const UIButtonStateParam& param) override;

private:
    Color m_stateDefault;
};

// An empty name keeps the sprite. For hover it means the sprite of the normal state.
class UIButtonStateSprite final : public UIButtonStateBase {
public:
    Setting<std::string> stateHover{"stateHover"}, statePressed{"statePressed"}, stateDisabled{"stateDisabled"};
    Setting<bool> stateGrayscaleHover{"stateGrayscaleHover"}, stateGrayscalePressed{"stateGrayscalePressed"};
    Setting<bool> stateGrayscaleDisabled{"stateGrayscaleDisabled"};

protected:
    void OnInit() override;
    void OnChangeState(const UIButtonStateParam& param) override;

private:
    std::string m_stateDefault;
    bool m_stateGrayscaleDefault = false;
};

}  // namespace game
