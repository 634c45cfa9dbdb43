#include "model/field/Field.h"

#include "model/field/FieldTaskContainer.h"

namespace game {

Field::Field() : m_tasks(game::FieldTaskContainer::New()) {}
Field::~Field() = default;

game::FieldTaskContainer& Field::FieldTaskContainer() {
    return *Instance().m_tasks;
}

}  // namespace game
