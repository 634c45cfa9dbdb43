/*
 * Answers questions about the guild's land by comparing rectangles of map cells, and offers
 * members a move onto it. The checks start from the guild's region buildings and their AreaRect;
 * some count all of these, others only those with an open area. CalcStartPosID works on the cities
 * instead and looks at siege times. Both ways of offering the move share the conditions in
 * CanOfferMove, but only the older one opens the question here.
 */
#include "model/guild/GuildLand.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/PlayerMessage.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/GuildAreas.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/MyGuild.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Guild.h"

namespace game::GuildManager {

using Const = COMMON_CONST_INFO;

// The size comes from the object's content id, with 0 added around it, so this is the bare ground
// without any land.
static CellRect GroundOf(const ObjID& object, FieldCell place) {
    return FieldArea::Around(place, Util::GetVolume(object.ContentID()), 0);
}

// One shared cell is enough, and areas that aren't open count too.
bool IsFieldObjectOverlapInGuildRegion(const ObjID& object, FieldCell place) {
    const CellRect ground = GroundOf(object, place);
    return std::ranges::any_of(MyGuild::GuildBuildingContainer().GetRegionBuildings(),
                               [&](const auto& building) { return building->AreaRect.Overlaps(ground); });
}
bool IsFieldObjectInAreaFunctionOpen(const ObjID& object, FieldCell place) {
    std::vector<CellRect> open;  // several areas together may cover the ground
    for (const auto& building : MyGuild::GuildBuildingContainer().GetRegionBuildings()) {
        if (building->HasOpenArea()) open.push_back(building->AreaRect);
    }
    const CellRect ground = GroundOf(object, place);
    for (int x = ground.first.x; x < ground.first.x + ground.width; ++x) {
        for (int y = ground.first.y; y < ground.first.y + ground.height; ++y) {
            // Each cell may lie in a different area. For ground 4 cells wide, two areas that cover
            // 2 columns each are enough, though neither holds all of it. The first uncovered cell
            // ends the search.
            if (std::ranges::none_of(open, [&](const CellRect& land) { return land.Holds({x, y}); })) return false;
        }
    }
    // Matters only for ground without cells, where the loops check nothing; without open land the
    // answer is then still false.
    return !open.empty();
}
// A raid device, or an id that the guild doesn't have, counts as being on open land. A building
// with its own region answers by its own flag, and the others need open land under their whole
// ground.
bool IsBuildingInAreaFunctionOpen(const ObjID& id) {
    const auto building = MyGuild::GuildBuildingContainer().GetData(id);
    if (!building || building->Kind() == EnumGuildBuildingKind::RaidDevice) return true;
    if (Util::HasRegion(building->Kind())) return building->AreaFunctionOpen;
    return IsFieldObjectInAreaFunctionOpen(id, {building->PosX, building->PosY});
}

// Areas that only touch at a corner don't count as adjacent.
static bool IsBeside(const CellRect& a, const CellRect& b) {
    // Each rectangle grows by one cell in one direction only, which leaves out the corners. For a
    // 3 by 3 area at (0,0), one that starts at (3,0) is beside it, but one that starts at (3,3) is
    // missed by both.
    const CellRect wider{{a.first.x - 1, a.first.y}, a.width + 2, a.height};
    const CellRect higher{{a.first.x, a.first.y - 1}, a.width, a.height + 2};
    return wider.Overlaps(b) || higher.Overlaps(b);
}
FailedReason IsAttackable(const FieldObjectData& target) {
    const auto* const building = dynamic_cast<const FODGuildBuilding*>(&target);
    if (!building || !Util::IsOutpostGuildBuilding(target.MyObjID)) return FailedReason::ATTACKABLE_INVALID_TARGET;
    // An outpost without land needs no neighbouring land, so it can be attacked from anywhere.
    if (!Util::IsRegionCreateObject(target.MyObjID)) return FailedReason::NONE;
    const ObjID& id = target.MyObjID;
    // The target's land is worked out from its level, as the region size depends on it.
    const CellRect land = FieldArea::Around(building->Cell(), Util::GetVolume(id.ContentID()),
                                            Util::GetRegionSize(id.Category(), id.KIND(), building->Level));
    const bool isBeside =
        std::ranges::any_of(MyGuild::GuildBuildingContainer().GetRegionBuildings(),
                            [&](const auto& own) { return own->HasOpenArea() && IsBeside(own->AreaRect, land); });
    return isBeside ? FailedReason::NONE : FailedReason::ATTACKABLE_NOT_ADJACENT_RECT_EDGE;
}

ObjID CalcStartPosID(FieldCell place) {
    const auto distance = [&](const auto& city) {
        const std::int64_t x = city->PosX - place.x, y = city->PosY - place.y;
        // The squared distance gives the same order as the real one, so no root is needed.
        return x * x + y * y;
    };
    Ptr<const FODCity> nearest;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        // Cities inside a locked region are passed over, so a farther one can become the nearest.
        if (Field::LockRegionManager().IsInside(city->Cell())) continue;
        if (!nearest || distance(city) < distance(nearest)) nearest = city;
    }
    // The next nearest city isn't tried if this one is ruled out; the result is then empty.
    if (!nearest || nearest->IsDuringSiegeWar()) return {};
    const auto siege = Util::GetNextSiegeWarRealTime(nearest->MyObjID);
    const std::chrono::minutes pause(COMMON_GUILD_INVADER_EVENT_INFO::CITY_WAIT_TIME_CHECK);
    // With a pause of 30 minutes and a siege at 12:00, the city drops out from 11:30 on. A pause
    // of 0 turns this check off.
    const bool isSoon = pause.count() != 0 && siege && RealTimer::UtcNow() >= *siege - pause;
    // A city without a known next siege time is ruled out as well.
    return siege && !isSoon ? nearest->MyObjID : ObjID();
}

// The offer is made once, to a player who has the item for the move and whose base isn't on the guild's land.
static bool CanOfferMove() {
    const User& user = User::Instance();
    // Any amount of this resource point means that the offer was already made.
    const bool wasOffered = User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildJoinMovePopup) > 0;
    const bool hasLand = std::ranges::any_of(MyGuild::GuildBuildingContainer().GetRegionBuildings(),
                                             [](const auto& building) { return building->HasOpenArea(); });
    return !wasOffered && hasLand &&
           User::InventoryContainer().GetItem(ObjID::MakeContentID(EnumCategory::Item, Const::MOVE_BASE_GUILD_ITEM)) &&
           !IsFieldObjectOverlapInGuildRegion(user.IsleObjID, {user.PosX, user.PosY});
}
void TryShowMoveToGuildAreaPopup() {
    const auto headquarters = MyGuild::GuildBuildingContainer().GuildHeadQuarter();
    // The mission must exist before it is asked whether it is finished.
    const bool canMove = User::MissionContainer().GetMission(Const::OPEN_MISSIONKIND_FIELDMOVE) &&
                         User::MissionContainer().IsFinished(Const::OPEN_MISSIONKIND_FIELDMOVE);
    if (!canMove || !headquarters || !Util::IsInField(headquarters->eStatus) || !CanOfferMove()) return;
    SendHandle::SendGS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ();
}
void TryShowMoveToGuildAreaPopup_Old() {
    const auto headquarters = MyGuild::GuildBuildingContainer().GuildHeadQuarter();
    if (!headquarters || !CanOfferMove()) return;
    SendHandle::SendGS_GUILD_REFRESH_JOIN_MOVE_REQ();
    // The cell is copied now, so the answer doesn't depend on the headquarters object still being
    // there.
    AskToMoveBase([cell = FieldCell{headquarters->PosX, headquarters->PosY}] { Util::ShowOnField({.cell = cell}); });
}
void AskToMoveBase(std::function<void()> go) {
    PlayerMessage::Insist(Util::Text("COMMANDER_POPNAME_01"), Util::Text("GUILD_UI_POPUP_MOVE_BASE_DESC"),
                          Util::Text("COMMON_UI_BUTTON_OK"), Util::Text("COMMON_UI_BUTTON_CANCEL"),
                          [go = std::move(go)](bool yes) {
                              // The guild is checked again because the player may have left it
                              // while the question was open.
                              if (yes && MyGuild::Exists()) go();
                          });
}

}  // namespace game::GuildManager
