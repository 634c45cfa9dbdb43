/*
 * Shows what one level of a guild research still needs, and asks the server to open it. ShowAll
 * picks one of three states, complete, ready or lacking, and the list of needs is seen only in the
 * last. From there a click on an unmet research leads to the tech tree, while OnClickOpen checks
 * the player's rank before it sends the request.
 */
#include "ui/guild/GUI_GuildTechPreInfoPopup.h"

#include "core/Enums.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "engine/Named.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildRules.h"
#include "model/player/Requirements.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_GuildTechTreeWindow.h"

namespace game {
void GUI_GuildTechPreInfoPopup::OnBuilt() {
    using Me = GUI_GuildTechPreInfoPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_RESOURCEPOINT});
    // When the player leaves for a building that he lacks, the way back leads to this research.
    needs.Bind(*this, [this] { return Param(m_param); }, {std::string(DisplayID<GUI_GuildTechTreeWindow>())});
    // A click on a row and a notification from inside it lead to the same place.
    BindSheetEvent(needs.sheet, eSheetEvent::ItemClicked, &Me::OnClickNeed);
    BindSheetEvent(needs.sheet, eSheetEvent::ItemNotify, &Me::OnClickNeed);
    BindControlEvent(btn_Open, &Me::OnClickOpen);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildTechPreInfoPopup::ShowAll() {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(m_param.research, m_param.level);
    if (!row) return Close();
    research.Show(m_param.research);
    std::vector<Need> rows;
    // Applied to resource costs alone; the other requirements go through NeedOf unchanged.
    const BuffQuery discount{
        .target = ObjID::MakeContentID(EnumCategory::Building, 0),
        .effect = BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::GuildLab)};
    const auto add = [&](const ObjID& id) {
        rows.push_back(id.Category() == EnumCategory::Resource ? NeedOfCost(id, discount) : NeedOf(id));
    };
    for (const ObjID& id : row->Requirements) add(id);
    const bool hasOne = Util::VerifyRequirementsOR(row->RequirementsOR);
    // One of RequirementsOR is enough. While none is met, all of them are listed as possible ways;
    // as soon as one is, the rest no longer matter and are left out.
    if (!hasOne) {
        for (const ObjID& id : row->RequirementsOR) add(id);
    }
    const bool isComplete = GuildResearchPart::IsComplete(m_param.research);
    // Needs both groups: with an alternative met but one of Requirements open, the research still
    // counts as lacking.
    const bool isReady = hasOne && Util::VerifyRequirements(row->Requirements);
    needs.Show(std::move(rows));
    Show(needs.sheet, !isComplete && !isReady);
    // Completion outranks the requirements, so a finished research shows go_Complete even if some
    // need is unmet now. The conditions exclude each other, and exactly one of the three objects
    // is visible.
    Show(go_Complete, isComplete);
    Show(go_Ready, !isComplete && isReady);
    Show(go_Lacking, !isComplete && !isReady);
}

void GUI_GuildTechPreInfoPopup::OnClickNeed(Need& need) {
    if (need.met || need.id.Category() != EnumCategory::GuildLab) return;  // NeedSheet itself leads to the others
    const auto* const look = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(m_param.research);
    if (!look) return;
    // The category comes from the research of this popup, the entry to show from the needed one.
    // Everything is copied before Close, so that need, a reference to a row of the sheet, isn't
    // read afterwards.
    const GUI_GuildTechTreeWindow::PARAM wanted{.category = static_cast<eLabCategory>(look->Category),
                                                .shown = static_cast<std::int64_t>(need.id.KIND()),
                                                .opens = true};
    Close();  // first, since the tree may open this popup for the other research
    Open<GUI_GuildTechTreeWindow>(wanted);
}
// The server checks whether the guild meets the requirements.
void GUI_GuildTechPreInfoPopup::OnClickOpen() {
    // A player whose rank fails the check gets the reason at once, and no request is sent.
    const auto reason = GuildManager::VerifyMyRank(EnumGuildMemberRank::R4);
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(m_param.research, m_param.level);
    // Closes once the request is sent, without waiting for the answer. If it couldn't be sent, the
    // popup stays open and the player can try again.
    if (row && SendHandle::SendGS_GUILD_RESEARCH_OPEN_REQ(row->Type, row->KIND, row->LV)) Close();
}

static const Named<GUI_GuildTechPreInfoPopup> s_named;

}  // namespace game
