// Shows the season's ranking on this server: the rewards for its places, its leaders, and those of earlier seasons.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/events/RankRewards.h"
#include "ui/player/RankerView.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
// Declarations are enough here, because the handlers take these answers by pointer or reference.
// The source file includes the full types.
struct GS_RANK_LIST_ACK;
struct GS_RANK_SEASON_POINT_LIST_ACK;
struct GS_RANK_SIMPLE_ACK;
}  // namespace proto

class GUI_EventRewardSeasonPopup final : public PopupDisplay {
public:
    // The values serve as tab numbers, so their order must follow the pages: page0 holds the
    // rewards, page1 the ranking and page2 the earlier seasons.
    enum Tab { kRewards, kRanking, kEarlier };
    struct Season {
        std::string title;
        // Ordered by place, and possibly empty or longer than a block can show.
        std::vector<Ranker> best;
    };
    class SeasonBlock : public UISheetBlock<Season> {
    public:
        Bound<Label> lbl_season{"lbl_season"};
        // Three places are drawn for a season, and further entries are left out.
        BoundGroups<RankerView> best{"best", 3};

    protected:
        void OnUpdatedBlock(const Season& season) override;
    };

    Tabs tabs{"btn_tab", "page", 3};
    Bound<UISheet> sheet_reward{"page0/sheet_reward"}, sheet_ranking{"page1/sheet_ranking"};
    Bound<Label> lbl_myRanking{"page1/lbl_myRanking"}, lbl_seasonRemainTime{"lbl_seasonRemainTime"};
    Bound<UISheet> sheet_earlier{"page2/sheet_earlier"};
    Bound<Button> btn_close{"btn_close"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForRankings();
    // Can run before an answer has come, so it must cope with empty lists and a null schedule.
    void ShowAll();
    void ShowTimeLeft();
    void AskForRankers();
    void OnRankers(const proto::GS_RANK_LIST_ACK* answer, const IPACKET_ERROR* error);
    void OnBest(const proto::GS_RANK_SIMPLE_ACK& answer);
    void OnTab(int tab);
    void OnEarlier(const proto::GS_RANK_SEASON_POINT_LIST_ACK& answer);
    bool m_hasRankers = false, m_hasEarlier = false;
};

}  // namespace game
