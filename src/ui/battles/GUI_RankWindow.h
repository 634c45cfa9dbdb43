// Lists all rankings of players and guilds with the player's place in each, on one server or in its whole group.
//     GUI_RankWindow::OpenUI(GUI_RankWindow::DETAIL);
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/RollingText.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
namespace proto {
struct GS_RANK_GROUP_SERVER_LIST_ACK;
struct GS_RANK_SIMPLE_ACK;
}  // namespace proto

class GUI_RankWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum Tab { PERSONAL, GUILD, DETAIL };  // DETAIL: what battle power consists of
    enum View { MY_SERVER, GROUP_SERVER };
    struct PARAM {
        Tab tab = PERSONAL;
        View view = MY_SERVER;
    };
    static void OpenUI(Tab tab = PERSONAL);  // on another server it only shows a notice

    struct Ranking {
        std::int64_t kind = 0;  // kind in COMMON_RANKING_INFO
        std::string title, icon;
        std::int32_t place = 0, risen = 0;  // place 0: none; risen: how many places up
        std::int64_t point = 0;
        bool operator==(const Ranking&) const = default;
    };
    class Block final : public UISheetBlock<Ranking> {
    public:
        static constexpr const char* OBJECTID = "SheetRankMain";
        Bound<Sprite> spr_icon{"spr_icon"};
        Bound<Sprite> spr_rankingTrend{"spr_rankingTrend"}, spr_rankingTrendNoChange{"spr_rankingTrendNoChange"};
        Bound<Label> lbl_title{"lbl_title"}, lbl_battlePower{"lbl_battlePower"}, lbl_ranking{"lbl_ranking"};

    protected:
        void OnUpdatedBlock(const Ranking& row) override;
    };
    Tabs tabs{"btn_Tab", nullptr, 3};
    BoundList<Label> lblTab{"lblTab", 3};
    Tabs views{"btn_ServerView", nullptr, 2};
    Bound<UISheet> m_sheetRankMain{"m_sheetRankMain"};
    Bound<Label> m_labelRollingServerView{"m_panelRollingServerView/m_labelRollingServerView"};  // the ranked servers
    Bound<RollingText> rolling{"m_panelRollingServerView/m_labelRollingServerView"};
    Bound<Label> m_labelRankGroupRemainTime{"m_labelRankGroupRemainTime"};  // until the groups change
    Bound<UIButtonEx> m_btnRankGroupHelp{"m_btnRankGroupHelp"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForRankings();
    void Begin();
    void NameTabs();
    void OnTab(int tab);
    void OnTapView(int view);
    void OnView(int view);
    void ShowRankings();
    void ShowServers();
    void PassTime();
    void OnRanked(const proto::GS_RANK_SIMPLE_ACK& answer);
    void OnGroup(const proto::GS_RANK_GROUP_SERVER_LIST_ACK& answer);
    void OnClickRanking(Ranking& ranking);

    PARAM m_param;
    bool m_isLoading = false;
    std::vector<std::int64_t> m_groupServers;
    std::int64_t m_group = 0;  // the current grouping of servers
};

}  // namespace game
