#include "model/missions/SuppressionContainer.h"
#include "pending/NotBuilt.h"
#include "ui/controls/RequirementNavigation.h"

namespace game {

bool SuppressionContainer::HasStage(std::uint64_t) {
    NotBuilt("SuppressionContainer::HasStage");
    return false;
}
int SuppressionContainer::GetStageClearGrade(std::uint64_t) {
    NotBuilt("SuppressionContainer::GetStageClearGrade");
    return 0;
}
void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}

}  // namespace game
