/*
 * Lists the guild's running tasks and lets the player help with all those of others at once. Draw
 * builds the rows from the worker and member containers and also collects the IDs of others' tasks
 * in m_others. Now and Act read only that list, so both reflect the last Draw. Each row shows one
 * of two gauges, depending on whose task it is.
 */
#include <algorithm>

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_GuildSupportWindow.h"

namespace game {

void SupportWork::Draw() {
    const auto me = static_cast<std::uint64_t>(User::UserID());
    std::vector<ItemData> rows;
    for (const auto& worker : MyGuild::GuildMemberWorkerContainer().FindAll(
             [](const GuildMemberWorkerObj& worker) { return worker.CanShowToSupportList(); })) {
        // TimedTask is dereferenced without a check, so the filter above must let through only
        // workers who have a task.
        const UserTimedTaskObj& task = *worker->TimedTask;
        // The worker may have no entry among the members; his level and rank are then 0, and the
        // row still appears.
        const auto member = MyGuild::GuildMemberContainer().GetData(worker->UserID());
        rows.push_back({.taskID = worker->MyObjID,
                        .beginTime = task.BeginTime,
                        .name = worker->Name,
                        .work = worker->GetTaskDesc(),
                        .imageID = worker->ImageID,
                        .castleLevel = member ? member->CastleLV : 0,
                        .commanderRank = member ? member->CommanderRank : 0,
                        .helpers = static_cast<int>(task.HelperIDs.size()),
                        .maxHelpers = worker->HelpMaxCount,
                        .saved = task.HelpAccelAmount,
                        .isMine = worker->UserID() == me});
    }
    // The player's own tasks come first, since false sorts before true. Older tasks follow before
    // newer ones, and the task ID settles equal begin times.
    std::ranges::sort(rows, {}, [](const ItemData& row) { return std::tuple(!row.isMine, row.beginTime, row.taskID); });
    // Rebuilt from nothing on each draw, or tasks that have left the list would still be counted
    // and sent. It has to happen before rows is moved into the sheet.
    m_others.clear();
    for (const ItemData& row : rows) {
        if (!row.isMine) m_others.push_back(static_cast<std::int64_t>(row.taskID));
    }
    sheetSupport->ShowItems<Block>(std::move(rows), &ItemData::taskID);
}
void SupportWork::Block::OnUpdatedBlock(const ItemData& item) {
    // Blocks can be given another item, so both sides are set each time: one is switched on and
    // the other off.
    mine.object().setActive(item.isMine);
    others.object().setActive(!item.isMine);
    const Side& side = item.isMine ? *mine : *others;
    // 3 helpers of 10 fill the gauge to 0.3. A maximum of 0 gives an empty gauge instead of a
    // division by zero.
    side.progress->value = item.maxHelpers > 0 ? float(item.helpers) / float(item.maxHelpers) : 0;
    side.lbl_SupportCount->text = *Format("{0} / {1}", item.helpers, item.maxHelpers);
    // The label lies inside go_TimedTask_My, so it is hidden along with that side on others'
    // tasks, although its text is set for them too.
    lbl_GuildHelpAmount->text =
        Util::TextFormat("GUILD_UI_NOTICE_WORK_04",
                         Util::TimeSpanToDigitalString(TimeSpan(item.saved), {.absolutely = true, .showHours = true}));
    player.Show({.portrait = item.imageID, .rank = item.commanderRank, .guildNick = {}, .name = item.name});
    Util::LabelColorTo(player.m_lblUserName, item.isMine ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    lbl_Level->text = std::to_string(item.castleLevel);
    lbl_TimedTaskTitle->text = item.work;
    Util::SpriteTo(spr_ListBG, item.isMine ? "SPR_GUILD_UI_SUPPORT_BG_02" : "SPR_GUILD_UI_SUPPORT_BG_01");
}

// Before the first Draw m_others is empty, so the caption counts 0 tasks and the button is off.
SupportPage::Action SupportWork::Now() const {
    return {.caption = Util::TextFormat("COMMON_UI_GUILD_BUTTON_SUPPORT_ALL", m_others.size()),
            .tip = Util::Text("GUILD_SUPPORT_WORK_HELP"),
            .isUsable = !m_others.empty()};
}
void SupportWork::Act(GUI_GuildSupportWindow& window) {
    // One request carries all the IDs, not one request for each task.
    window.AskOnce<proto::GS_GUILD_HELP_MEMBER_ACK>(SendHandle::SendGS_GUILD_HELP_MEMBER_REQ, m_others);
}

}  // namespace game
