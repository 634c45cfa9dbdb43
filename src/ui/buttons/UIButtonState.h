// Components that change what lies below a UIButtonEx as it is pressed or disabled.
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
    virtual void OnInit() {}  // once; the template's look is the one of the normal state
    virtual void OnChangeState(const UIButtonStateParam& param) = 0;

private:
    void Init();
    bool m_inited = false;
};

// Shows the objects of one state. Without any for hover, those of the normal state.
class UIButtonStateActive final : public UIButtonStateBase {
public:
    Links<SceneObject> stateDefault{"stateDefault"}, stateHover{"stateHover"};
    Links<SceneObject> statePressed{"statePressed"}, stateDisabled{"stateDisabled"};

protected:
    void OnChangeState(const UIButtonStateParam& param) override;
};

class UIButtonStateColor final : public UIButtonStateBase {
public:
    Setting<bool> blendButtonColor{"blendButtonColor"};  // times the button's own colour of that state
    Setting<Color> stateHover{"stateHover"}, statePressed{"statePressed"}, stateDisabled{"stateDisabled"};
    void ChangeDefaultStateColor(const Color& color) { m_stateDefault = color; }

protected:
    void OnInit() override;
    void OnChangeState(const UIButtonStateParam& param) override;

private:
    Color m_stateDefault;
};

// An empty name keeps the sprite, but for hover: there it means the normal one.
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
