/*
 * Runs the guild research window: three tabs, one for each category, all drawn in a single tree
 * sheet. Begin picks the tab from the parameter, OnTab fills the sheet with that category's tree,
 * and ShowMarks sets the marks on the tabs. Data changes redraw the tree and the marks, while a
 * finished or newly opened research is announced with a toast. The order of kTrees is the order of
 * the tabs, so a tab number serves as an index into it.
 */
#include "ui/guild/GUI_GuildTechTreeWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_GUILD_RESEARCH_UI_TECHTREE_0_INFO.h"
#include "data/tables/CLIENT_GUILD_RESEARCH_UI_TECHTREE_1_INFO.h"
#include "data/tables/CLIENT_GUILD_RESEARCH_UI_TECHTREE_2_INFO.h"
#include "data/tables/CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_0_INFO.h"
#include "data/tables/CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_1_INFO.h"
#include "data/tables/CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_2_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GUILD.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {
// Picks between the two tables at each call. kTrees keeps these as functions, so the server type
// is read when a tab is shown and not when the table is set up.
template <class Usual, class WorldWar>
static const IClientQDTTechTree& TreeOf() {
    if (RuntimeData::IsServerType(EnumGameServerType::WorldWar)) return WorldWar::Instance();
    return Usual::Instance();
}
static constexpr struct {
    eLabCategory category;
    const IClientQDTTechTree& (*tree)();
} kTrees[] = {
    {eLabCategory::GuildGrow,
     TreeOf<CLIENT_GUILD_RESEARCH_UI_TECHTREE_0_INFO, CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_0_INFO>},
    {eLabCategory::GuildBattle,
     TreeOf<CLIENT_GUILD_RESEARCH_UI_TECHTREE_1_INFO, CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_1_INFO>},
    {eLabCategory::GuildFacility,
     TreeOf<CLIENT_GUILD_RESEARCH_UI_TECHTREE_2_INFO, CLIENT_WORLDWAR_GUILD_RESEARCH_UI_TECHTREE_2_INFO>},
};

std::string GUI_GuildTechTreeWindow::MainTitle() const {
    return Util::Text("GUILD_UI_SKILL");
}
void GUI_GuildTechTreeWindow::OnBuilt() {
    using Me = GUI_GuildTechTreeWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::RefreshTree, {ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE});
    Draws(&Me::ShowMarks, {ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_GUILD_MEMBER});
    tabs.Bind(this, &Me::OnTab);
    tree.Bind(*this);
    ReceiveGameEvent(&Me::OnResearched);
    ReceivePacket(&Me::OnActivated);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildTechTreeWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
static bool HasOpenResearch(eLabCategory category) {
    return !MyGuild::GuildResearchContainer().GetOpenKIND(static_cast<std::int32_t>(category)).IsEmpty();
}
void GUI_GuildTechTreeWindow::Begin() {
    // The default category _GuildMax is in no row of kTrees, so it falls through to the first
    // category with an open research, and with none open to tab 0. GuildBattle is found in the
    // second row, which selects tab 1. The category is not derived from m_param.shown, so a caller
    // that names a research should name its category too.
    auto shown = std::ranges::find(kTrees, m_param.category, [](const auto& tree) { return tree.category; });
    if (shown == std::end(kTrees)) {
        shown = std::ranges::find_if(kTrees, [](const auto& tree) { return HasOpenResearch(tree.category); });
    }
    tabs.Select(shown == std::end(kTrees) ? 0 : static_cast<int>(shown - kTrees));
    // Comes after the choice of the tab, as it acts on the tree of the chosen category.
    if (m_param.shown) {
        tree.MoveTo(static_cast<std::uint64_t>(m_param.shown), m_param.opens, EnumScrollMode::Animated);
    }
}
void GUI_GuildTechTreeWindow::OnTab(int tab) {
    tree.Show(kTrees[tab].tree(), std::make_shared<GuildTechs>());
}
void GUI_GuildTechTreeWindow::ShowMarks() {
    for (std::size_t tab = 0; tab < go_NewMark.size(); ++tab) {
        const auto category = static_cast<std::int32_t>(kTrees[tab].category);
        Show(go_NewMark[tab], GuildManager::GetNewMarkCount_Research(category) > 0);
    }
}

void GUI_GuildTechTreeWindow::OnResearched(const DATA_BASE_INFO_GUILD_RESEARCH& changed) {
    if (!changed.IsChange()) return;
    const auto kind = ObjID::GetKIND(changed.ResearchID);
    // Played before the table lookup, so a research without a row goes without the toast and the
    // sound only.
    tree.PlayComplete(kind);
    const auto* const look = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind));
    if (!look) return;
    ToastMessage::Show(Util::TextFormat("GUILD_RESEARCH_COMPLETE", Util::Text(look->Name)));
    SoundManager::Play_SFX(Defines::SFX_UI_PRODUCTION_COMPLETE);
}
void GUI_GuildTechTreeWindow::OnActivated(const proto::GS_GUILD_RESEARCH_OPEN_ACK& answer) {
    if (!answer.GuildResearch()) return;
    for (const auto& opened : answer.GuildResearch()->OpenedResearch()) {
        const auto* const look = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(opened.KIND());
        // Announces only what belongs to the selected tab: with tab 1 selected, an opened
        // GuildFacility research passes without a toast.
        if (!look || static_cast<eLabCategory>(look->Category) != kTrees[tabs.Selected()].category) continue;
        ToastMessage::Show(Util::TextFormat("GUILD_RESEARCH_ACTIVATION", Util::Text(look->Name)));
    }
}

static const Named<GUI_GuildTechTreeWindow> s_named;

}  // namespace game
