// What the player sees of the field map. A reboot ends it, and the next use makes a new one.
#pragma once
#include "core/Ptr.h"
#include "core/TSingleton.h"

namespace game {
class FieldTaskContainer;

class Field final : public TSingleton<Field> {
public:
    static game::FieldTaskContainer& FieldTaskContainer();

private:
    friend TSingleton;
    Field();
    ~Field() override;

    Ptr<game::FieldTaskContainer> m_tasks;
};

}  // namespace game
