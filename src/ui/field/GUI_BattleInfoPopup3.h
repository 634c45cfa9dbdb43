// Shows the target of a march and its rewards, and lets the player choose the base or outpost that his squads leave
// from. Other windows open it through ui/troops/OpenDeparture.h.
#pragma once
#include "ui/buttons/RadioObjects.h"
#include "ui/controls/Controls.h"
#include "ui/field/DepartureMap.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"

namespace game {

class GUI_BattleInfoPopup3 final : public PopupDisplay {
public:
    struct PARAM {
        GUI_SquadDepartureWindow::PARAM departure;  // for the window that opens next
    };
    struct Start {
        ObjID id = {};
        std::string name = {};
        std::int32_t level = 0;
        FieldCell cell = {};
        std::int64_t distance = 0;
        int heroes = 0;  // that could leave at once
    };
    struct Reward {
        ObjID id = {};
        bool isBig = false, isKillBonus = false;
    };
    class RewardBlock : public UISheetBlock<Reward> {
    public:
        BoundGroup<ItemSlot> itemSlotWrapper{"itemSlotWrapper"};

    protected:
        void OnUpdatedBlock(const Reward& reward) override;
    };
    struct MapStartPositionUI {
        Bound<Button> btn{"btn"};
        Bound<SceneObject> goIsleUserRoot{"goIsleUserRoot"}, goOutpostRoot{"goOutpostRoot"};
        Bound<Label> lblDistance{"lblDistance"}, lblHeroCount{"lblHeroCount"};
        Bound<SceneObject> goSelect{"goSelect"};
        Bound<SceneObject> goToolTipPosTop{"goToolTipPosTop"}, goToolTipPosBottom{"goToolTipPosBottom"};
    };
    static constexpr int kStarts = 8;

    Setting<Vec2> MiniMapUIMax{"MiniMapUIMax", MapSizes().map}, MiniMapIconMax{"MiniMapIconMax", MapSizes().icon};
    BoundGroups<MapStartPositionUI> listStartPosUI{"listStartPosUI", kStarts};
    Bound<Widget> LineWidget{"mapLineUI/LineWidget"};  // from the middle to the chosen start
    Bound<SceneObject> mapToolTipUI{"mapToolTipUI"};   // beside the chosen start
    Bound<Widget> wdgToolTip{"mapToolTipUI/wdgToolTip"};
    Bound<Label> lblLevel{"mapToolTipUI/lblLevel"}, lblName{"mapToolTipUI/lblName"};
    Bound<Label> lblSubTitle{"lblSubTitle"};
    Bound<SceneObject> goMonsterBG{"endPosUI/goMonsterBG"}, goAllyBG{"endPosUI/goAllyBG"};
    Bound<Sprite> sprIcon{"endPosUI/sprIcon"}, sprIconBG{"endPosUI/sprIconBG"};
    Bound<RadioObjects> centerTypeIcon{"endPosUI/centerTypeIcon"};  // enemy, outpost, other friend
    Bound<RadioObjects> rdoRewardOnOff{"rdoRewardOnOff"};  // nothing, rewards, enemy without any, friend without any
    Bound<UISheet> sheetRewards{"sheetRewards"};
    Bound<Button> btnGoAttack{"btnGoAttack_01"};

    // An event in which the target drops items
    Bound<SceneObject> goGroupEvnet{"goGroupEvnet"}, goGroupNoEvnet{"goGroupNoEvnet"};
    Bound<Sprite> sprEventItem{"goGroupEvnet/sprEventItem"};
    Bound<Button> btnGoEvent{"goGroupEvnet/btnGoEvent"};
    Bound<Label> lblEventDesc{"goGroupEvnet/lblEventDesc"}, lblEventRemainTime{"goGroupEvnet/lblEventRemainTime"};

    ObjID Target() const { return FindEnd().id; }  // empty for a new outpost
    const std::vector<Start>& Starts() const { return m_starts; }
    static int CountHeroes(const ObjID& start);  // that could leave from there at once

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void FollowSquads();
    struct End {
        ObjID id = {};  // empty for a new outpost
        FieldCell cell = {};
        bool isAlly = true, mustExist = false;
        std::string portrait = {};
    };
    End FindEnd() const;
    std::vector<Start> FindStarts(const End& end) const;
    std::vector<Reward> FindRewards(const End& end) const;
    void ChooseStart(const End& end);
    void ShowStarts(const End& end);
    void ShowChosen();
    void ShowToolTip(const Start& start, const MapStartPositionUI* slot);
    void ShowEnd(const End& end);
    void ShowEvent(const End& end);
    void ShowEventTime();
    void OnClickStart(int start);
    void OnClickEvent();
    void OnClickGo();

    PARAM m_param;
    std::vector<Start> m_starts;   // nearest first
    std::vector<MapSpot> m_spots;  // of each start
    ObjID m_start;                 // the chosen start
    bool m_isPlayersChoice = false;
    bool m_isPlaced = false;  // whether the map was drawn around the target, and not before that was in sight
    ObjID m_event;
};

}  // namespace game
