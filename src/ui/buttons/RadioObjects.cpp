/*
 * Switches groups of objects by index, where turning a group on shows one list and hides the
 * other, and turning it off does the reverse. Without switchType, turning one on turns the others
 * off. m_on records which are on.
 */
#include "ui/buttons/RadioObjects.h"

#include "engine/Named.h"

namespace game {

void RadioObjectsGroup::Set(bool on) {
    for (const auto& each : activate) {
        if (each) each->setActive(on);
    }
    for (const auto& each : deactivate) {
        if (each) each->setActive(!on);
    }
}

void RadioObjects::awake() {
    // Groups made by AddGroup are children too, so searching after it would list them twice.
    if (!m_objects.empty()) return;
    for (const SceneObject* child : object().children()) {
        if (auto* group = child->get<RadioObjectsGroup>()) m_objects.emplace_back(group);
    }
}
void RadioObjects::AddGroup(const std::vector<Ref<SceneObject>>& activate,
                            const std::vector<Ref<SceneObject>>& deactivate) {
    auto& group = (new SceneObject(std::to_string(Count()), &object()))->add<RadioObjectsGroup>();
    group.activate.assign(activate.begin(), activate.end());
    group.deactivate.assign(deactivate.begin(), deactivate.end());
    m_objects.emplace_back(group);
}

void RadioObjects::Switch(int index, bool on) {
    // The index is recorded even when its group is absent.
    on ? void(m_on.insert(index)) : void(m_on.erase(index));
    if (index < Count() && m_objects[static_cast<std::size_t>(index)])
        m_objects[static_cast<std::size_t>(index)]->Set(on);
}
void RadioObjects::SetTurnon(int index) {
    if (!Exists(index)) return;
    Switch(index, true);
    if (switchType) return;
    for (int other = 0; other < Count(); ++other) {
        if (other != index) Switch(other, false);
    }
    // Drops recorded indices that the loop didn't reach as well.
    m_on = {index};
}
void RadioObjects::SetTurnoff(int index) {
    if (Exists(index)) Switch(index, false);
}
void RadioObjects::SetAllOff() {
    for (int index = 0; index < Count(); ++index) Switch(index, false);
    m_on.clear();
}

static const Named<RadioObjects> s_named;
static const Named<RadioObjectsGroup> s_group;

}  // namespace game
