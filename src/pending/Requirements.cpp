#include "model/player/Requirements.h"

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
bool Util::VerifyRequirement(const ObjID& requirement) {
    NotBuilt("User::VerifyRequirement");
    return requirement.IsEmpty();
}
// The step of a player without buffs: BuffContents tells how many outposts his own add.
const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* Util::GetClientRequirementConditionsQDT(
    std::uint64_t buffContentID) {
    NotBuilt("BuffContents::Building::GetBuffedQuantity");
    return CLIENT_REQUIREMENT_CONDITIONS_INFO::Instance().GetLookupTABLE(ObjID(buffContentID), 0);
}
void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}

}  // namespace game
