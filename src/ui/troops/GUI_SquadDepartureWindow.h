// The window in which the player chooses squads and sends them off. Open it through OpenDeparture.h. What differs
// between a march, a rally, an outpost and the battles at home is in DepartureModes.cpp.
#pragma once
#include "model/troops/Departures.h"
#include "model/troops/SquadDeck.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/WindowDisplay.h"
#include "ui/troops/DepartureButton.h"
#include "ui/troops/DepartureMode.h"
#include "ui/troops/RelayAttacks.h"
#include "ui/troops/SquadEditor.h"
#include "ui/troops/SquadRow.h"
#include "ui/troops/TargetView.h"

namespace game {

struct SQUAD_SKIN_UI_UPDATE;
struct SQUAD_UPDATE;
struct SQUAD_UPDATE_AUTO;
struct SquadElementInfo;
namespace proto {
struct GS_FIELD_CREATE_OUTPOST_ACK;
struct GS_FIELD_TASK_CREATE_ACK;
}  // namespace proto

class GUI_SquadDepartureWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct State {  // the player's choices, for the way back
        std::vector<ObjID> squads;
        DepartureChoices choices;
        ObjID editedHero;
    };
    struct PARAM {
        SquadDeparture departure;
        std::vector<ObjID> squads = {};   // in the deck at first
        std::optional<State> state = {};  // used instead of `squads` on the way back
    };

    struct DeckPlace {
        ObjID squad;
        Ptr<const HeroObj> hero;  // null: the place is free
        SquadUnits units;
        bool isLocked = false, canEdit = false, isEdited = false;
        std::string lockText;
        int index = 0;
    };
    class DeckBlock : public UISheetBlock<DeckPlace> {
    public:
        enum { kRemove = 10, kEdit = 20, kFill = 30 };  // what a tap on a place means
        Bound<SceneObject> goHeroParent{"goHeroParent"};
        BoundGroup<HeroSlot> heroSlot{"goHeroParent/heroSlot"};
        Bound<Button> m_btnSlot{"m_btnSlot"}, m_btnSquadEdit{"m_btnSquadEdit"};
        Bound<Button> m_btnSquadEmptyOrLock{"m_btnSquadEmptyOrLock"};
        Bound<SceneObject> m_goPlus{"m_goPlus"}, m_goLock{"m_goLock"}, goSquadEditting{"goSquadEditting"};
        Bound<SceneObject> goSubBG{"goSubBG"};
        Bound<Label> m_lblLock{"m_goLock/m_lblLock"};
        SquadUnitsView units;

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const DeckPlace& place) override;
    };
    class EnemyBlock : public UISheetBlock<ObjID> {
    public:
        BoundGroup<UnitSlot> wrapper_Slot{"wrapper_Slot"};

    protected:
        void OnUpdatedBlock(const ObjID& unit) override;
    };
    struct Star {
        Bound<SceneObject> RankNone{"RankNone"}, RankClear{"RankClear"};
    };
    struct Preset {
        Bound<Button> btn{""};
        Bound<SceneObject> spr_Empty{"spr_Empty"}, spr_Save{"spr_Save"}, spr_Select{"spr_Select"};
        Bound<Label> lbl_Num{"lbl_Num"};
    };

    // The deck
    Bound<UISheet> sheet_Deck{"sheet_Deck"};
    Bound<Label> lblAttackerTotalPower{"lblAttackerTotalPower"};
    Bound<Label> lblAttackerTotalLaborPower{"lblAttackerTotalLaborPower"};
    Bound<UIButtonEx> btn_AutoAssign{"btn_AutoAssign"}, btn_UnitInfoPopup{"btn_UnitInfoPopup"};
    Bound<Label> lbl_AutoAssign{"btn_AutoAssign/lbl_AutoAssign"};
    Bound<SceneObject> go_FxHeroAutoSetSwitch{"btn_AutoAssign/go_FxHeroAutoSetSwitch"};
    Bound<SceneObject> go_Preset{"go_Preset"};
    BoundGroups<Preset> Presets{"go_Preset/Presets", 4};
    Bound<UIButtonEx> btn_SavePreset{"go_Preset/btn_SavePreset"};

    SquadEditor editor{"m_SquadEditBinder"};
    Bound<UIButtonEx> btn_SquadEditUIClose{"m_SquadEditBinder/btn_SquadEditUIClose"};
    Bound<Sprite> sprSquadEditHeroPortrait{"m_SquadEditBinder/sprSquadEditHeroPortrait"};
    Bound<Label> lblSquadEditHeroName{"m_SquadEditBinder/lblSquadEditHeroName"};
    Bound<Label> lblSquadEditHeroLevel{"m_SquadEditBinder/lblSquadEditHeroLevel"};
    HeroStars editedStars{"m_SquadEditBinder/listSprSquadEditHeroGrade",
                          "m_SquadEditBinder/listSprSquadEditHeroLimitGrade", HeroStars::Size::Middle};

    // The target
    Bound<SceneObject> go_DefenderNameRoot{"go_DefenderNameRoot"};
    Bound<Label> lblDefenderName{"go_DefenderNameRoot/lblDefenderName"};
    Bound<Label> lbl_DefenderLevel{"go_DefenderNameRoot/lbl_DefenderLevel"};
    Bound<Sprite> spr_DefenderLevelBack{"go_DefenderNameRoot/spr_DefenderLevelBack"};
    Bound<Label> lbl_DefenderLevelOfDifficulty{"go_DefenderNameRoot/lbl_DefenderLevelOfDifficulty"};
    Bound<Sprite> spritePortrait_Person{"spritePortrait_Person"}, spritePortrait_Building{"spritePortrait_Building"};
    Bound<Label> lblEnemyUnitClassHelpText{"lblEnemyUnitClassHelpText"}, lbl_Predict{"lbl_Predict"};
    Bound<Label> lbl_ForgottenInfo{"lbl_ForgottenInfo"};
    Bound<UISheet> sheet_Enemy{"sheet_Enemy"};
    Bound<SceneObject> go_Rank{"go_Rank"};
    BoundGroups<Star> m_ClearRank{"go_Rank/m_ClearRank", 3};
    Bound<SceneObject> goBG_World{"goBG_World"}, goBG_Full{"goBG_Full"};

    // How the squads leave
    DepartureButton button{"exec"};
    RelayChoice relay{"go_MultipleReward"};
    Bound<SceneObject> go_TroopSkinSelect{"go_TroopSkinSelect"};
    Bound<UIButtonEx> btn_TroopSkinSelect{"go_TroopSkinSelect/btn_TroopSkinSelect"};
    Bound<Sprite> spr_TroopSkinSelect{"go_TroopSkinSelect/spr_TroopSkinSelect"};
    Bound<Label> lbl_TroopSkinBuffName{"go_TroopSkinSelect/lbl_TroopSkinBuffName"};
    Bound<Label> lbl_TroopSkinBuffValue{"go_TroopSkinSelect/lbl_TroopSkinBuffValue"};

    const SquadDeparture& Departure() const { return m_param.departure; }

    std::string MainTitle() const override;
    bool ConfirmToPressESCFromTitleMenu() override;
    void OnGoBackFromTitleMenu() override;

    using GUIDisplay::AskOnce;  // for the departure modes
    void Leave();               // closes after the departure, without a way back

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void TakeFirst(const std::vector<ObjID>& squads);
    void GreetHeroes();
    void ShowTarget();
    void Refresh();
    void ShowDeck();
    void ShowPower();
    void ShowPresets();
    void ShowSkin();
    void ShowEditedHero();

    // Changes of the deck
    bool ComesUnasked(const HeroObj& hero) const;
    void OnClickPlace(DeckPlace& place, int tap);
    void OpenLockNotice(const DeckPlace& place);
    void ChooseSquads();
    void OnChosen(const std::vector<ObjID>& squads);
    Routine Remove(ObjID squad);
    Routine EditSquad(ObjID hero);  // an empty id ends editing
    void OnClickEditClose();
    void OnSquadEdited() { ShowDeck(); }
    void OnDeckChosen(int preset = -1);
    void OnSquadUpdate(const SQUAD_UPDATE& changed);
    void UnlockPlaces();

    // Proposals
    enum class Proposal { Fill, TopUp, Empty };
    Proposal NextProposal() const;
    bool IsFullOfHeroes() const;
    void OnClickAutoAssign();
    void FillDeck(bool isAsked);
    void EmptyDeck();
    void GiveUp(const std::string& reason);
    // isAsked: by the player. preset: the number of the line-up that the squads come from; -1: of none.
    void Assign(const std::vector<SquadElementInfo>& squads, bool isAsked = true, int preset = -1);
    void TakeSquads(const std::vector<ObjID>& squads, int preset);
    bool AskForUnits(const std::vector<SquadElementInfo>& squads, int preset);
    void OnSquadsAssigned(const SQUAD_UPDATE_AUTO& assigned);
    void OnClickPreset(int preset);
    void OnClickSavePreset();
    void SavePreset(int number);

    // Ways out
    PARAM WayBack() const;
    void OpenHeal(const ObjID& hero);
    void OpenHeroCamp(const ObjID& hero);
    void OnWantsMoreBattles(const ObjID& by);
    Routine GoBack(bool isByEscape);

    void OnClickTroopSkin();
    void OnSkinChosen(const SQUAD_SKIN_UI_UPDATE& chosen);
    void OnClickUnitInfo();
    void OnClickDepart();
    Routine Depart();
    bool IsRefused();  // true: the player has been told why
    std::vector<ObjID> LacksOf(const DepartureCost& cost) const;
    void Remember() const;
    void OnOutpostFounded(const proto::GS_FIELD_CREATE_OUTPOST_ACK* answer, const IPACKET_ERROR* error);
    void OnMarchBegun(const proto::GS_FIELD_TASK_CREATE_ACK* answer, const IPACKET_ERROR* error);
    void OnLoggedIn();
    Routine FollowRally(ObjID start);

    PARAM m_param;
    std::unique_ptr<DepartureMode> m_mode;  // null: this window doesn't support the departure
    DeckRules m_rules;
    SquadDeck m_deck;
    DepartureChoices m_choices;
    DepartureTarget::Backdrop m_backdrop{};
    std::optional<TargetView> m_view;
    std::optional<Proposal> m_proposal;  // what btn_AutoAssign offers
    bool m_awaitsHeroes = false;         // no hero was there when the window opened
    int m_preset = -1;                   // the saved line-up in the deck; -1: none, or the player has changed it
    bool m_awaitsUnits = false;          // the server is giving units to other squads
    int m_nextPreset = -1;               // the saved line-up that they are from; -1: none
    RoutineHandle m_departing, m_changing;
    bool m_isEscape = false;
    bool m_hasSent = false;  // the server may have carried out the departure already
};

}  // namespace game
