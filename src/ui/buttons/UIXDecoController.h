// Shows a control's states on all objects that change with them. The controller sits on the control. Each object that
// changes has a UIXDecoReceiver, which names the controller, and decorators (UIXDecoratorBase.h), which say how.
//     controller.Play(EnumDecoStateID::Extend01, false);
#pragma once
#include "ui/buttons/UIXDecoratorBase.h"

namespace game {

class UIXDecoReceiver;

class UIXDecoController final : public Component {
public:
    Link<SceneObject> m_tweenObject{"m_tweenObject"};         // carries the control's widget; unset: this object
    Links<UIXDecoReceiver> m_repoReceiver{"m_repoReceiver"};  // receivers that name this controller add themselves

    game::Widget* Widget() const;
    DecoStates LastOrders() const { return m_orders; }
    void Play(DecoStates orders, bool immediate);
    void Replay(bool immediate) { Play(m_orders, immediate); }
    void ClearOrders() { m_orders = {}; }
    void SaveDefaultValue();
    void SetDefaultState();

    // Change the picture or text of the receivers with that identifier, or of all.
    void SetSubSprite(int identifier, std::string_view spriteName);
    void SetAllSubSprite(std::string_view spriteName);
    void SetSubText(int identifier, std::string_view text);
    void SetAllSubText(std::string_view text);

    void RegisterReceiver(UIXDecoReceiver& receiver);
    void UnregisterReceiver(const UIXDecoReceiver& receiver);
    UIXDecoReceiver* FindReceiver(int identifier) const;

private:
    template <class Call>
    void ForEachReceiver(const Call& call);
    void SortReceivers();

    DecoStates m_orders;
    bool m_dirtyRepo = true;
};

class UIXDecoReceiver final : public Component {
public:
    Link<SceneObject> m_parent{"m_parent"};  // carries the controller
    Link<UIXDecoController> m_controller{"m_controller"};
    Setting<int> m_identifier{"m_identifier"};

    UIXDecoController* Controller();
    game::Widget* OwnerWidget();  // the control's widget
    int SortingOrder() const { return m_sortingOrder; }
    void SetSortingOrder(int order) { m_sortingOrder = order; }
    bool Started() const { return m_started; }

    void Initialize();  // collects the decorators of its object
    void RegisterDecorator(UIXDecoratorBase& decorator);
    void OnPlay(DecoStates orders, bool immediate);
    void SaveDefaultValue();
    void SetDefaultState();

    void awake() override;
    void start() override;
    void onEnable() override;

private:
    void CatchUp();

    std::vector<Ref<UIXDecoratorBase>> m_repoDeco;
    int m_sortingOrder = 0;
    bool m_inited = false, m_started = false;
};

}  // namespace game
