/*
 * Runs the queued jobs that follow battles: first kills, the growth guide, intervention offers,
 * siege results and shield notices. IsReady says whether a waiting job may start, and Run opens
 * its window and mostly waits until that has closed. Data in a job may be old by the time it runs,
 * so the intervention checks its march again.
 */
#include "events/jobs/BattleJobs.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Frame.h"
#include "events/jobs/StoryJobs.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "ui/battles/GUI_BattleInterventionPopup.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/guides/GUI_GrowthGuidePopup.h"
#include "ui/guild/GUI_GuildCityResultInfoPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"

namespace game {
using engine::Routine;

// Both arguments come by value because the routine pauses: its own copies must outlive the call
// that started it.
static Routine ShowFirstKill(ObjID monster, std::vector<ObjID> rewards) {
    // Rewards with an amount of 0 are dropped before the window gets the list.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Value1() == 0; });
    co_await Closed(Open<GUI_FirstKill>({monster, std::move(rewards)}));
    co_await Closed(GUIScene::Instance()->GetDisplay<GUI_RewardItemDirector>());  // until the rewards have flown
}
Routine SubSequentJob_FirstKill::Run() const {
    return ShowFirstKill(targetOID, list_Rewards);
}
Routine SubSequentJob_FirstKill_DTB::Run() const {
    return ShowFirstKill(targetOID, list_Rewards);
}

Routine SubSequentJob_GrowthGuide::Run() const {
    co_await Closed(Open<GUI_GrowthGuidePopup>());
}

bool SubSequentJob_BattleIntervention::IsReady() const {
    return engine::frame().time >= fShowTime;
}
Routine SubSequentJob_BattleIntervention::Run() const {
    const auto task = Field::FieldTaskContainer().GetDataByDefenderTargetID(targetOID);
    // The march may have ended or turned home while the offer waited; then no popup opens.
    if (!task || task->IsCombackHome()) co_return;
    co_await Closed(Open<GUI_BattleInterventionPopup>({targetOID, targetOnwnerID, targetLevel}));
}

Routine SubSequentJob_SiegeWarWin::Run() const {
    co_await Closed(Open<GUI_GuildCityResultInfoPopup>({cCityID, bCalledWin}));
}

bool SubSequentJob_ShieldNotice::IsReady() const {
    // A waiting tutorial goes first, and the notice stays in the queue until none is left.
    return !SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>();
}
Routine SubSequentJob_ShieldNotice::Run() const {
    constexpr struct {
        std::string_view title, text;
    } kNotices[] = {{"FIELD_SHIELD_FORCE_TERMINATION_NOTICE_SUBTITLE", "FIELD_SHIELD_FORCE_TERMINATION_NOTICE"},
                    {"FIELD_SHIELD_FORCE_TERMINATION_NOTICE_TITLE", "FIELD_SHIELD_FORCE_TERMINATION_NOTICE_02"}};
    if (noticeType == 1 || noticeType == 2) {
        // The types count from 1 and the array from 0, so type 2 takes kNotices[1]. Any other type
        // shows no message.
        const auto& [title, text] = kNotices[noticeType - 1];
        MessageBox::Show(Util::Text(title), Util::TextFormat(text, Util::DateTimeToStringFully(endTime)), {},
                         {Util::Text("UI_COMMON_CONFIRM_CHECK")});
    }
    // The job doesn't wait for the message box to be closed; it ends one frame later, with or
    // without a message.
    co_await nextFrame();
}

}  // namespace game
