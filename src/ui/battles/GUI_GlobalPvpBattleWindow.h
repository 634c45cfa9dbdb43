// The arena's main window: the player's standing in the season, the defence deck, and past battles.
//     Open<GUI_GlobalPvpBattleWindow>({.tab = GUI_GlobalPvpBattleWindow::REPLAY});
#pragma once
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/battles/PvpDeckEditor.h"
#include "ui/battles/PvpTickets.h"
#include "ui/battles/PvpUsers.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

// Forward declarations are enough here, because OnDefence takes both types by pointer only. Code
// that reads an answer has to include the definitions.
struct IPACKET_ERROR;
namespace proto {
struct GS_GLOBALPVP_DECK_GET_ACK;
}

class GUI_GlobalPvpBattleWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // The values double as page numbers: MAIN is 0 and belongs to obj_page0, ORGANIZATION to
    // obj_page1, REPLAY to obj_page2. Reordering them, or adding one, means changing the bound
    // paths and the count of 3 in tabs as well.
    enum Tab { MAIN, ORGANIZATION, REPLAY };
    enum Records { ATTACK, DEFENSE };
    // Designated initialisers must follow the order of these fields, so .tab goes before .records.
    // With {.tab = REPLAY} alone, records stays DEFENSE.
    struct PARAM {
        Tab tab = MAIN;
        Records records = DEFENSE;
    };
    class RecordBlock : public UISheetBlock<PvpReplay> {
    public:
        BoundGroup<PvpUserRow> user{""};
        Bound<Label> lbl_point{"lbl_point"}, lbl_result{"lbl_result"}, lbl_days{"lbl_days"};
        Bound<Sprite> spr_bg{"spr_bg"};
        Bound<UIButtonEx> btn_replay{"btn_replay"}, btn_Revenge{"btn_Revenge"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const PvpReplay& battle) override;
    };
    Tabs tabs{"btn_tab", "obj_page", 3};

    // The season, and the player in it
    BoundGroup<PvpStanding> me{"obj_page0"};
    BoundGroup<PlayerTag> player{"obj_page0"};
    Bound<Sprite> spr_guildNation{"obj_page0/spr_guildNation"};
    PvpTickets tickets{"obj_page0/lbl_ticketCount", "obj_page0/lbl_DailyPlayRemainTime", "obj_page0/btn_addTicket"};
    Bound<Label> lbl_season{"obj_page0/lbl_season"}, lbl_seasonRemainTime{"obj_page0/lbl_seasonRemainTime"};
    BoundGroup<PvpTally> offense{"obj_page0/offense"}, defense{"obj_page0/defense"};
    Bound<UIButtonEx> btn_battle{"obj_page0/btn_battle"}, btn_gotoShop{"obj_page0/btn_gotoShop"};
    Bound<UIButtonEx> btn_gotoRanking{"obj_page0/btn_gotoRanking"}, btn_dailyReward{"obj_page0/btn_dailyReward"};
    Bound<Label> lbl_dailyRewardCount{"obj_page0/btn_dailyReward/lbl_dailyRewardCount"};
    Bound<UIButtonEx> btn_help{"obj_page0/btn_help"}, btn_icon_Tier{"obj_page0/btn_icon_Tier"};

    // The defence deck
    PvpDeckEditor deck{{.sheets = "obj_page1/sheet_orgDeck",
                        .powers = "obj_page1/lbl_orgHeroBattlePower",
                        .fill = "obj_page1/btn_orgAuto",
                        .isDefence = true}};
    BoundList<Sprite> spr_orgHero{"obj_page1/spr_orgHero", PvpDeck::kParts};  // the first hero of each part
    // Parallel to spr_orgHero: both lists have PvpDeck::kParts entries, so one index means the
    // same part in both.
    BoundList<Sprite> spr_orgHeroEmpty{"obj_page1/spr_orgHeroEmpty", PvpDeck::kParts};
    Bound<UIButtonEx> btn_orgSave{"obj_page1/btn_orgSave"};

    // The player's battles
    Tabs records{"obj_page2/btn_record", nullptr, 2};
    Bound<UISheet> sheet_record{"obj_page2/sheet_record"};

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskAgain();  // after a login, when answers may be lost
    void ChooseTab();
    void OnTapTab(int tab);
    void OnTab(int tab);
    void AskForRecords(int records);
    void ShowSeason();
    void TellOfSeasons();
    void TellOfNewSeason();
    void PassTime();
    // Wraps the editor's own drawing in a member of this window, so that it can be registered and
    // called like the other Show methods.
    void ShowDeck() { deck.Show(); }
    void ShowFirstHeroes();
    void ShowRecords();

    void OnClickBattle();
    void OnDefence(const proto::GS_GLOBALPVP_DECK_GET_ACK*, const IPACKET_ERROR*);
    void OnClickShop();
    void OnClickRanking();
    void OnClickHelp(std::int64_t kind);
    void OnClickDailyReward();
    void GoTo(std::string_view window, const Param& param = {});
    // Both callbacks come by const reference and may be temporaries of the caller, so code that
    // runs one later, after an answer or a dialog, has to copy it first.
    void LeaveDeck(const std::function<void()>& leave, const std::function<void()>& onSave);
    void LoadDeck();
    void TakeDeck();
    bool IsDeckSaved() const;
    void OnClickSave();
    void SaveDeck(const PvpDeck& changed);
    void OnClickRecord(PvpReplay& battle);

    PARAM m_param;
    // Kept apart from the editor in deck, whose contents can move ahead of this copy while the
    // player makes changes.
    PvpDeck m_sent;  // the deck that was last sent or loaded
    bool m_waitsToFight = false;
    std::int64_t m_askedAt = 0;  // for which end or beginning of a season the server has been asked
};

}  // namespace game
