/*
 * Records by name the requests to go somewhere in the game, to start a mission or to open a
 * departure. Yes-or-no answers are false, optionals and lists are empty, and costs are
 * default-constructed. DepartureCost::Shown alone works something out, from the cost's own fields.
 */
#include "core/Enums.h"
#include "pending/NotBuilt.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/missions/MissionWays.h"
#include "ui/troops/OpenDeparture.h"

namespace game {

void Util::GotoForRequirement(const ObjID&) {
    NotBuilt("Util::GotoForRequirement");
}
void Util::GotoBuildingUpgrade(eBuildingKind) {
    NotBuilt("Util::GotoBuildingUpgrade");
}
void Util::OpenResearch(std::int32_t) {
    // The log shows this name and not OpenResearch, so search for it when tracing a call.
    NotBuilt("Util::OpenTacticsLaboratoyPopup");
}
void Util::GoToUseTimedTaskAccel(EnumAcceleration, std::int64_t) {
    NotBuilt("Util::GoToUseTimedTaskAccel");
}
void Util::OpenChallengeEvent() {
    NotBuilt("Util::OpenChallengeEvent");
}

bool Util::GotoMissionCompleteCondition(std::int64_t) {
    NotBuilt("Util::GotoMissionCompleteCondition");
    return false;
}
bool Util::GotoCompleteCondition(std::int64_t, bool) {
    NotBuilt("Util::GotoCompleteCondition");
    return false;
}
void Util::GotoCompleteCondition(const ObjID&, bool) {
    // Shares its name with the overload above, so one log line stands for both.
    NotBuilt("Util::GotoCompleteCondition");
}
void Util::GotoAction(const ObjID&, const ObjID&, std::int64_t, bool) {
    NotBuilt("Util::GotoAction");
}
void Util::SendChapterMissionStartPacket(std::int64_t) {
    NotBuilt("Util::SendChapterMissionStartPacket");
}
bool Util::IsBuildingProducing(std::uint64_t) {
    NotBuilt("Util::IsBuildingProducing");
    return false;
}

void SetStart(SquadDeparture&, const ObjID&) {
    // The departure passed in stays as it was.
    NotBuilt("Util::Departure::IParamData::SetAttackerID");
}
ObjID DepartureCost::Shown() const {
    // The range test comes before the access: with three entries, 0 to 2 pick one, while -1 and 3
    // give a default ObjID. The cast keeps the comparison signed.
    return shownIndex >= 0 && shownIndex < static_cast<int>(buffed.size()) ? buffed[shownIndex] : ObjID();
}
DepartureCost::Look DepartureCost::ShownAs() const {
    return Look::Origin;
}
std::int64_t DepartureCost::OriginOf(std::uint64_t) const {
    return 0;
}
std::int64_t DepartureCost::BuffedOf(std::uint64_t) const {
    return 0;
}
DepartureCost CostOf(const SquadDeparture&) {
    NotBuilt("Util::Departure::GetDepartureConsumptionData");
    return {};
}
DepartureCost CostOf(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE&) {
    NotBuilt("Util::Departure::GetDepartureConsumptionData");
    return {};
}
std::optional<std::int64_t> CalcMoveInterval(EnumFieldTaskKind, std::span<const ObjID>, const ObjID&, const ObjID&,
                                             const ObjID&) {
    NotBuilt("Util::Departure::TryCalcMoveInterval");
    // An empty optional, not an interval of 0, so "unknown" can be told from "at once".
    return {};
}
std::vector<ObjID> GetAutoRegistSquads(EnumCategory, std::uint64_t) {
    NotBuilt("Util::Departure::_get_squad_auto_regist_list");
    return {};
}
void OpenDeparture(SquadDeparture) {
    NotBuilt("Util::Departure");
}
std::optional<GUI_SquadDepartureWindow::PARAM> PrepareDeparture(SquadDeparture) {
    // Same name as in OpenDeparture: the log doesn't tell the two apart.
    NotBuilt("Util::Departure");
    return {};
}

}  // namespace game
