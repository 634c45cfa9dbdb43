#include "pending/NotBuilt.h"
#include "ui/controls/RequirementNavigation.h"

namespace game {

void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}
bool Util::GotoMissionCompleteCondition(std::int64_t) {
    NotBuilt("Util::GotoMissionCompleteCondition");
    return false;
}
bool Util::GotoCompleteCondition(std::int64_t, bool) {
    NotBuilt("Util::GotoCompleteCondition");
    return false;
}
bool Util::GotoCompleteCondition(const ObjID&, bool) {
    NotBuilt("Util::GotoCompleteCondition");
    return false;
}
bool Util::IsBuildingProducing(std::uint64_t) {
    NotBuilt("Util::IsBuildingProducing");
    return false;
}

}  // namespace game
