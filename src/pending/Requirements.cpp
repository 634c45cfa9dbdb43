#include "model/heroes/HeroContainer.h"
#include "pending/NotBuilt.h"
#include "ui/controls/RequirementNavigation.h"

namespace game {

int HeroContainer::Count() {
    NotBuilt("HeroContainer::Count");
    return 0;
}
const HeroGradeRow* HeroContainer::GetNextQDTGRADE(const ObjID&) {
    NotBuilt("HeroContainer::GetNextQDTGRADE");
    return nullptr;
}
void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}

}  // namespace game
