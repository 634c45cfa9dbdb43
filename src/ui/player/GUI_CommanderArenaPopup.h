// A player's record in the arena, and the heroes who defend him there. Util::OpenCommanderDetailInfo_ForRank opens it.
#pragma once
#include <optional>

#include "ui/battles/PvpUsers.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct IPACKET_ERROR;
namespace proto {
struct GS_GLOBALPVP_USER_INFO_ACK;
}

class GUI_CommanderArenaPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t userID = 0;
    };
    using Hero = std::optional<ShownHero>;  // empty for a free place
    class HeroBlock final : public UISheetBlock<Hero> {
    public:
        BoundGroup<HeroSlot> slot_hero{"slot_hero"};

    protected:
        void OnUpdatedBlock(const Hero& hero) override;
    };

    Bound<Label> lbl_Empty{"lbl_Empty"};  // shown until the data has arrived
    Bound<SceneObject> goLoaded{"goLoaded"};
    BoundGroup<PvpUserRow> user{"goLoaded"};  // its battle power is that of the defending heroes
    Bound<UIButtonEx> btn_CopyName{"goLoaded/btn_CopyName"};
    Bound<Label> lbl_Ranking{"goLoaded/lbl_Ranking"}, lbl_WinningPoint{"goLoaded/lbl_WinningPoint"};
    BoundGroup<PvpTally> offense{"goLoaded/offense"}, defense{"goLoaded/defense"};
    static constexpr int kLines = 3;
    BoundList<UISheet> sheet_LineDecks{"goLoaded/sheet_LineDecks", kLines};
    BoundList<Label> lbl_LineBattlePower{"goLoaded/lbl_LineBattlePower", kLines};

protected:
    void OnBuilt() override;

private:
    void AskForCommander();
    void Begin();
    void OnAnswer(const proto::GS_GLOBALPVP_USER_INFO_ACK* answer, const IPACKET_ERROR* error);
    void ShowMessage(std::string_view textKey);  // instead of the player's data
    void ShowDeck(const proto::GS_GLOBALPVP_USER_INFO_ACK& answer);
    void OnClickCopyName();

    PARAM m_param;
    std::string m_name;
};

}  // namespace game
