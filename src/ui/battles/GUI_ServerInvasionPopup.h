// Shows the invasion between two servers: its state, the player's part in it, the rankings, and the buttons that lead
// into it and back home.
//     Open<GUI_ServerInvasionPopup>();
#pragma once
#include "ui/battles/TugOfWar.h"
#include "ui/controls/Controls.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
// Forward declarations are enough, because the handlers below take these types by reference or
// pointer; the .cpp includes the full ones.
struct GS_SERVER_INVASION_HISTORY_ACK;
struct GS_SERVER_INVASION_RANK_LIST_ACK;
struct GS_SERVER_INVASION_SCORE_INFO_ACK;
}  // namespace proto

// Keeps no copy of the invasion's state: the Show methods read it from ServerInvasionManager each
// time. After a change it is enough to draw again, and there is no second copy to keep in step.
class GUI_ServerInvasionPopup final : public PopupDisplay {
public:
    // The values are the tab indexes of pages, so their order has to follow the tabs. MAIN must
    // stay the lowest, since OnOpened uses it as the lower bound.
    enum Page { MAIN, USER_RANKING, SERVER_RANKING };
    // Indexes of rankPages in the same way; OnPage starts with RankList when a ranking page is
    // chosen.
    enum RankPage { RankList, RankReward };

    struct Ranked {  // a place in a ranking
        std::int32_t rank = 0, server = 0;
        std::int64_t score = 0;
        bool isOwn = false;
    };
    // The part of a row that both rankings share. Each block holds one and hands its item to Show.
    struct RankedView {
        Bound<Sprite> sprTopRank{"sprTopRank"};
        Bound<Label> lblRank{"lblRank"}, lblServer{"lblServer"}, lblScore{"lblScore"};
        Bound<SceneObject> goMyRank{"goMyRank"};
        void Show(const Ranked& place) const;
    };
    class ServerBlock : public UISheetBlock<Ranked> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_ServerRank";
        // With an empty path the names in RankedView are looked up directly in the block, not in a
        // child object as with a named group.
        BoundGroup<RankedView> place{""};

    protected:
        void OnUpdatedBlock(const Ranked& server) override { place->Show(server); }
    };
    // Adds what just the user ranking shows; being a Ranked, it can be passed to RankedView::Show
    // as it is.
    struct Invader : Ranked {
        std::string name;  // with the guild's name
        std::int32_t level = 0, commanderRank = 0;
        std::uint64_t portrait = 0;
    };
    class UserBlock : public UISheetBlock<Invader> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_UserRank";
        BoundGroup<RankedView> place{""};
        Bound<Label> lblName{"lblName"}, lblLevel{"lblLevel"};
        Bound<Sprite> sprPortrait{"sprPortrait"};
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<GUI_RankSlotWrapper> slotRank{"slotRank"};

    protected:
        void OnUpdatedBlock(const Invader& user) override;
    };

    // The count has to match the values of Page, and that of rankPages those of RankPage.
    Tabs pages{"m_btnCategories", nullptr, 3, "m_rdoCategories"};
    Tabs rankPages{"m_btnRankCategories", nullptr, 2, "m_rdoRankCategories"};

    // State of the invasion
    Bound<Label> m_lblMainTime{"m_lblMainTime"}, m_lblState{"m_lblState"}, m_lblMainRound{"m_lblMainRound"};
    Bound<Label> m_lblUserScore{"m_lblUserScore"}, m_lblUserPosition{"m_lblUserPosition"};
    Bound<Label> m_lblMyServer{"m_lblMyServer"}, m_lblMyScore{"m_lblMyScore"};
    Bound<Label> m_lblOtherServer{"m_lblOtherServer"}, m_lblOtherScore{"m_lblOtherScore"};
    Bound<SceneObject> m_goMyServerUserInfo{"m_goMyServerUserInfo"};
    Bound<SceneObject> m_goOtherServerUserInfo{"m_goOtherServerUserInfo"};
    Bound<Label> m_lblMyServerUserInfo{"m_goMyServerUserInfo/m_lblMyServerUserInfo"};
    Bound<Label> m_lblOtherServerUserInfo{"m_goOtherServerUserInfo/m_lblOtherServerUserInfo"};
    Bound<Sprite> m_sprMyGuildImg{"m_sprMyGuildImg"}, m_sprMyGuildImgBack{"m_sprMyGuildImgBack"};
    Bound<Sprite> m_sprOtherGuildImg{"m_sprOtherGuildImg"}, m_sprOtherGuildImgBack{"m_sprOtherGuildImgBack"};
    TugOfWar points{"m_pgMyServer", "m_pgOtherServer", "m_goEffectRoot"};
    // Its width gives points the length of the bar in OnBuilt.
    Bound<Sprite> m_sprGauge{"m_sprGauge"};
    // The two effects are scaled against each other as the border between the scores moves.
    Bound<SceneObject> m_goLeftGaugeEffect{"m_goEffectRoot/m_goLeftGaugeEffect"};
    Bound<SceneObject> m_goRightGaugeEffect{"m_goEffectRoot/m_goRightGaugeEffect"};

    // Buttons
    Bound<UIButtonEx> m_btnReady{"m_btnReady"}, m_btnInvasion{"m_btnInvasion"}, m_btnSiegeWar{"m_btnSiegeWar"};
    // Reads "return" or "invasion" depending on where the player is, as one button serves both
    // ways.
    Bound<Label> m_lblInvasionBtn{"m_btnInvasion/m_lblInvasionBtn"};
    Bound<Button> m_btnReward{"m_btnReward"}, m_btnHelp{"m_btnHelp"};

    // Rankings
    Bound<UISheet> m_sheetUserRank{"m_sheetUserRank"}, m_sheetServerRank{"m_sheetServerRank"};
    Bound<UISheet> m_sheetReward{"m_sheetReward"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskForRanking();
    // Sends the general request again, but a ranking only if its list is on show and still empty.
    void AskAgain();  // after a login, when answers may be lost
    void OnPage(int page);
    void OnRankPage(int page);
    void ShowMain();
    void ShowServers();
    void ShowUsers();
    void ShowButtons();
    // Runs each second and also at the end of ShowMain, so it has to cope with a missing match or
    // a step that is over.
    void PassTime();

    void OnRanking(const proto::GS_SERVER_INVASION_RANK_LIST_ACK& answer);
    // Takes pointers and an error, unlike OnRanking, because here the failed request is what
    // matters; the answer itself isn't read.
    void OnScore(const proto::GS_SERVER_INVASION_SCORE_INFO_ACK* answer, const IPACKET_ERROR* error);
    void OnHistory(const proto::GS_SERVER_INVASION_HISTORY_ACK* answer, const IPACKET_ERROR* error);
    void OnClickReady();
    void OnClickSiegeWar();
    void OnClickInvasion();
    // Runs after the player has agreed to the question in OnClickInvasion, for both directions.
    void Move();
    void OnClickReward();

    // One flag per kind of answer, both cleared in OnOpened: the same error can thus appear once
    // for the score and once for the history in one opening.
    bool m_wasToldOfScore = false, m_wasToldOfHistory = false;  // that there is no data yet
};

}  // namespace game
