/*
 * Turns a wanted departure into the parameters of the departure window and decides which window
 * comes first. PrepareDeparture sets a missing start, then the Prepare overload for that kind of
 * departure fills in the target's details and picks the squads to begin with. OpenDeparture sends
 * departures with a choice of start through the battle info popup and opens the others directly.
 * OpenDepartureAt adds the step of showing the object on the field map beforehand.
 */
#include "ui/troops/OpenDeparture.h"

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabRules.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "model/troops/SquadContainer.h"
#include "requests/FunnelLog.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {
using Squads = std::vector<ObjID>;

// Each Prepare fills in what follows from the target, and returns the squads to begin with. None: the rally is over.
static std::optional<Squads> SquadsAgainst(const ObjID& target) {
    // For other targets the list is empty but present: the window still opens, just without squads
    // chosen in advance.
    return target.Category() == EnumCategory::Monster ? GetAutoRegistSquads(target.Category(), target.KIND())
                                                      : Squads();
}
static std::optional<Squads> Prepare(FieldDeparture& field) {
    // Comes before the lookup below, so a return home also picks up the cell, level and guild of
    // the player's own base.
    if (field.kind == EnumFieldTaskKind::SquadReturn) field.targetID = User::Instance().IsleObjID;
    const auto isle = field.targetID.Category() == EnumCategory::IsleUser
                          ? Field::FieldObjectContainer().GetData(field.targetID)
                          : nullptr;
    // If the target isn't a player's base, or the field doesn't hold it at the moment, the
    // caller's cell, level and guild stay as they were.
    if (isle) {
        field.targetCell = isle->Cell();
        field.targetLevel = isle->Level;
        field.targetGuild = isle->GuildID;
    }
    if (field.kind != EnumFieldTaskKind::SquadReturn) return SquadsAgainst(field.targetID);
    Squads squads;  // all squads that are there: the window would fill up a smaller deck with new units from home
    for (const auto& squad : User::SquadContainer().GetSquadsAt(field.startID)) squads.push_back(squad->MyObjID);
    return squads;
}
static std::optional<Squads> Prepare(RallyDeparture& rally) {
    const auto march = Field::FieldTaskContainer().GetData(rally.rallyID);
    // The march is gone from the field, so there is nothing left to join. This is the one overload
    // that gives no value.
    if (!march) return std::nullopt;
    // The march decides kind, meeting point, target and end time; whatever the caller put there is
    // replaced, so rallyID alone is enough to open it.
    rally.kind = march->FieldTaskKind();
    rally.meetingID = march->AttackerID;
    rally.targetID = march->DefenderID;
    rally.endTime = march->EndTime;
    // Level and guild come from the march's own record of the defender, so the target needn't be
    // present among the field objects.
    if (rally.targetID.Category() == EnumCategory::IsleUser) {
        rally.targetLevel = march->Defender.Level;
        rally.targetGuild = march->Defender.GuildID.DatabaseID();
    }
    return SquadsAgainst(rally.targetID);
}
static std::optional<Squads> Prepare(const ForgottenLabDeparture& lab) {
    const auto kind = static_cast<std::uint64_t>(lab.stageKind);
    // Starts from the squads registered for this stage and drops those whose heroes the stage
    // doesn't admit.
    return Util::WithoutForgottenRestrictionHeroes(GetAutoRegistSquads(EnumCategory::ForgottenLab, kind),
                                                   lab.stageKind);
}
static std::optional<Squads> Prepare(const SuppressionDeparture& suppression) {
    Squads squads = GetAutoRegistSquads(EnumCategory::ExploreBattle, static_cast<std::uint64_t>(suppression.stageKind));
    std::erase_if(squads, [](const ObjID& squad) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        // A squad without a hero goes too; testing for it first also guards the dereference that
        // follows.
        return !hero || !Util::CanUseSuppressionBattleHero(*hero);
    });
    return squads;
}
static std::optional<Squads> Prepare(const OutpostDeparture&) {
    return Squads();
}
static std::optional<Squads> Prepare(const DistrictDeparture&) {
    return Squads();
}

std::optional<GUI_SquadDepartureWindow::PARAM> PrepareDeparture(SquadDeparture departure) {
    // Visits by reference, since Prepare writes into the departure itself. It may therefore be
    // moved into the result only after the visit. Each alternative needs its own Prepare overload
    // with the same return type, or this doesn't compile.
    auto squads = std::visit(
        [](auto& wanted) {
            // Kinds of departure without a startID skip this at compile time. The default has to
            // be set before Prepare, which looks up squads at that place when they return home.
            if constexpr (requires { wanted.startID; }) {
                if (wanted.startID.IsEmpty()) wanted.startID = User::Instance().IsleObjID;
            }
            return Prepare(wanted);
        },
        departure);
    if (!squads) return std::nullopt;
    return GUI_SquadDepartureWindow::PARAM{std::move(departure), std::move(*squads)};
}

// Logs a departure against a target that the player has never beaten. In the log, each target is a monster of its kind.
static void LogFirstKill(const ObjID& target) {
    if (!User::FirstContentsContainer().DidFirstKill(target)) {
        Util::SendFunnelLog(ObjID(EnumCategory::Monster, target.KIND(), 3));
    }
}

void OpenDeparture(SquadDeparture departure) {
    auto param = PrepareDeparture(std::move(departure));
    if (!param) return;
    // These point into param, so they must not be used after param is moved into a window.
    const auto* const field = std::get_if<FieldDeparture>(&param->departure);
    const auto* const rally = std::get_if<RallyDeparture>(&param->departure);
    const bool returns = field && field->kind == EnumFieldTaskKind::SquadReturn;
    // Outposts count here as well, but they are neither field nor rally and so aren't logged as a
    // first kill below.
    const bool choosesStart = field || rally || std::holds_alternative<OutpostDeparture>(param->departure);
    // A return home skips the battle info, since no battle awaits it.
    if (!choosesStart || returns) {
        Open<GUI_SquadDepartureWindow>(std::move(*param));
        return;
    }
    if (field || rally) LogFirstKill(field ? field->targetID : rally->targetID);
    Open<GUI_BattleInfoPopup3>({std::move(*param)});
}

void OpenDepartureAt(const ObjID& object, FieldCell cell, SquadDeparture departure) {
    constexpr std::string_view kBattles = "GUI_GuildMemberBattleWindow";
    if (!GameFlow::IsAt(StageType::StageField)) {
        // Captures a copy, because the callback may run after this function has returned and its
        // parameters are gone.
        return Util::ShowOnField(
            {.cell = cell, .target = object, .onField = [departure] { OpenDeparture(departure); }});
    }
    // Looks at the open windows and at the history, so it also holds when the list has just made
    // way for another window.
    const bool isFromList =
        GUIScene::Instance()->IsDisplayOpened(kBattles) || HistoryManager::Instance().CheckPreviousWindow(kBattles);
    if (isFromList) Util::ShowOnField({.cell = cell, .target = object});
    OpenDeparture(std::move(departure));
}

}  // namespace game
