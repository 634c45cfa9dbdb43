// Groups of objects of which one is shown at a time, such as the marks of a check box:
//     Bound<RadioObjects> rdo_Check{"rdo_Check"};
//     rdo_Check->SetTurnon(1);
// The layout has a child with a RadioObjectsGroup for each. Without any, the component still knows which index is on.
#pragma once
#include <set>

#include "engine/Bound.h"

namespace game {

class RadioObjectsGroup final : public Component {
public:
    Links<SceneObject> activate{"activate"}, deactivate{"deactivate"};  // shown while on; shown while off
    void Set(bool on);
};

class RadioObjects final : public Component {
public:
    Setting<bool> switchType{"switchType"};  // groups are independent: turning one on leaves the others as they are
    Links<RadioObjectsGroup> m_objects{"m_objects"};

    int Count() const { return static_cast<int>(m_objects.size()); }
    void Set(int index, bool on) { on ? SetTurnon(index) : SetTurnoff(index); }
    void SetTurnon(int index);
    void SetTurnoff(int index);
    void SetAllOff();
    bool IsOn(int index) const { return m_on.contains(index); }
    void AddGroup(const std::vector<Ref<SceneObject>>& activate, const std::vector<Ref<SceneObject>>& deactivate = {});

    void awake() override;

private:
    void Switch(int index, bool on);
    bool Exists(int index) const { return index >= 0 && (index < Count() || Count() == 0); }
    std::set<int> m_on;
};

}  // namespace game
