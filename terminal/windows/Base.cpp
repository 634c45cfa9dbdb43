#include <algorithm>
#include <cctype>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_EXPLORE_ACCEL_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/items/AccelerationPlan.h"
#include "model/missions/MissionContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/base/GUI_AccelPopup2.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_DurabilityPopup.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"
#include "ui/base/GUI_PrisonCampWindow.h"
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"

namespace game {

// What is done has a tick, and leads nowhere.
static void TellDeeds(const GUI_AccelPopup2& deeds, SeenPart& part) {
    if (!deeds.m_spr_Port_Accel->grayscale) {  // all are
        const auto hero = std::ranges::find(part.things, &deeds.m_btn_Accel->object(), &Thing::object);
        const bool isTaken =
            User::ResourcePointContainer().GetAmount(EnumResourcePoint::ExploreAccelMissionComplete) > 0;
        if (hero != part.things.end()) hero->name = Said("Take what it brings");
        if (hero != part.things.end() && isTaken) {
            part.things.erase(hero);
            part.texts.push_back(
                Said("You have taken what it brings. Who comes for a letter joins you in the bar: \"Hire a hero\"."));
        }
    }
    for (std::size_t i = 0; i < GUI_AccelPopup2::kMissions; ++i) {
        const auto text = std::ranges::find(part.texts, OneLine(deeds.m_lbl_Mission[i]->text));
        if (text == part.texts.end()) continue;
        const std::int64_t kind = COMMON_EXPLORE_ACCEL_INFO::Instance().GetTABLE(static_cast<int>(i) + 1)->MissionKind;
        const auto mission = User::MissionContainer().GetMission(static_cast<std::uint64_t>(kind));
        if (deeds.m_obj_Clear[i]->active()) {
            *text += Mark("done");
            std::erase_if(part.things,
                          [&](const Thing& thing) { return thing.object == &deeds.m_btn_Move[i]->object(); });
        } else if (mission) {
            *text += *Format(" ({0}/{1})", mission->CurrProgressCount, mission->MaxProgressCount);
        }
    }
}

// A building may be busy with two things at once.
static void TellWork(const GUI_TimedTaskAccelerationPopup& window, SeenPart& part) {
    const auto task = window.Task();
    if (!task || task->TargetCategory() != EnumCategory::Building) return;
    const std::string_view work = task->Acceleration == EnumAcceleration::Upgrade  ? "{0}: the next level"
                                  : task->Acceleration == EnumAcceleration::Repair ? "{0}: the repair"
                                  : task->AccelerationOfLearn()                    ? "{0}: the research"
                                  : task->AccelerationOfProduct()                  ? "{0}: the order"
                                                                                   : "{0}";
    part.texts.insert(part.texts.begin(), *Format(Said(work), OneLine(Util::GetNameFrom(task->TargetObjID))));
}

// It takes fewer of them as time goes by, which the window finds out when he touches it.
static void TellPlan(const GUI_TimedTaskAccelerationPopup& window, SeenPart& part) {
    const auto task = window.Task();
    if (!task || window.m_goSliderGroup->active()) return;
    const std::int64_t left = (UserTimedTaskManager::GetRemainedTime(task.get(), true) + 999) / 1000;
    const AccelerationPlan plan = PlanAcceleration(GetAccelerationGroup(task->Acceleration), left);
    const std::string before = Said("This saves") + " " + TextOf(*window.m_lblAccelerationTime);
    std::ranges::replace(part.texts, before,
                         Said("This saves") + " " + Util::TimeSpanSecToDigitalString(plan.Seconds()));
}

// Some work goes on without them.
static void HideAdverts(const GUI_TimedTaskAccelerationPopup& window, SeenPart& part) {
    const auto task = window.Task();
    if (!task || AdHistoryContainer::GetAccelLimitCount(task->Acceleration) > 0) return;
    std::erase_if(part.things, [&](const Thing& thing) { return thing.object == &window.m_btnAdView->object(); });
    std::erase(part.texts, TextOf(*window.m_lblAdToolTip));
}
static void TellEarnings(const GUI_PrisonCampWindow& camp, SeenPart& part) {
    const auto isPaying = [](const PlunderObj& prisoner) { return prisoner.CanCollect(); };
    if (!User::PlunderContainer().Exists(isPaying)) TellAsGrey(*camp.btn_AcquireAll, part);
}

// Nobody pays while a repair is free.
static void TellFree(const GUI_DurabilityPopup& walls, SeenPart& part) {
    if (walls.btn_FreeRepair->object().active() && walls.btn_FreeRepair->isEnabled()) part.grey.clear();
}

// Many buildings have nothing to tell of their level, which would stand over an empty list.
static void HideLevel(const GUI_BuildingDetailWindow& building, SeenPart& part) {
    const bool tells = building.obj_bottomDetail->active() && !part.rows.empty();
    if (!tells) std::erase(part.texts, Filled(Said("What level {1} brings:"), TextOf(*building.lbl_level)));
}

// At the highest level its buttons have no price, and will never have one.
static void TellHighest(const GUI_BuildingUpgradeWindow& building, SeenPart& part) {
    if (building.m_lblMaxLevelText->object().active()) part.grey.clear();
}

// Each find has its own level, written beside it.
static void TellFinds(const GUI_SecretsafeItemInfoWindow& weapon, SeenPart& part) {
    for (const auto& find : weapon.m_binderSecretItemUI) {
        const SceneObject* const button = &find.m_btnElement->object();
        const auto thing = std::ranges::find(part.things, button, &Thing::object);
        if (thing == part.things.end()) continue;
        const std::string level = Said("level") + " " + std::to_string(find.id.Value2());
        const auto isIt = [&](const std::string& text) {  // "Level 1"
            return !text.empty() && std::string_view(text).substr(1) == std::string_view(level).substr(1);
        };
        const auto text = std::ranges::find_if(part.texts, isIt);
        if (text != part.texts.end()) part.texts.erase(text);
        thing->name += " | " + (find.id.Value2() < 1 ? Said("not found yet") : level);
    }
}
static void TellFind(const GUI_SecretsafeItemInfoPopup& find, SeenPart& part) {
    if (find.lblLevelUI->text != "0") return;
    std::erase_if(part.texts, [](const std::string& text) { return text.ends_with(" 0"); });  // level and points
    part.texts.push_back(Said("not found yet"));
}

// The day pays once, by the points that he has when he takes it.
static void TellDay(const GUI_ForgottenlaboratoryWindow& window, SeenPart& part) {
    const auto& floors = COMMON_FORGOTTENLABORATORY_INFO::Instance();
    const int score = User::ForgottenLabContainer().DailyRewardScore;
    const auto* const step = floors.GetDailyRewardScoreTable(score);
    const auto* const next = step ? floors.GetDAILYREWARDTABLE(step->KIND + 1) : nullptr;
    for (Thing& thing : part.things) {
        if (thing.object != &window.m_btn_DailyReward->object()) continue;
        thing.name += " " + (next ? *Format(Said("(once a day, now for {0} points; from {1} on it brings more)"), score,
                                            next->MinScore)
                                  : *Format(Said("(once a day, now for {0} points)"), score));
    }
}

extern const std::vector<WindowTeller> kBaseWindows = {Reads<GUI_ForgottenlaboratoryWindow>(&TellDay),
                                                       Reads<GUI_SecretsafeItemInfoWindow>(&TellFinds),
                                                       Reads<GUI_SecretsafeItemInfoPopup>(&TellFind),
                                                       Reads<GUI_BuildingDetailWindow>(&HideLevel),
                                                       Reads<GUI_DurabilityPopup>(&TellFree),
                                                       Reads<GUI_PrisonCampWindow>(&TellEarnings),
                                                       Reads<GUI_AccelPopup2>(&TellDeeds),
                                                       Reads<GUI_BuildingUpgradeWindow>(&TellHighest),
                                                       Reads<GUI_TimedTaskAccelerationPopup>(&TellWork),
                                                       Reads<GUI_TimedTaskAccelerationPopup>(&TellPlan),
                                                       Reads<GUI_TimedTaskAccelerationPopup>(&HideAdverts)};

}  // namespace game
