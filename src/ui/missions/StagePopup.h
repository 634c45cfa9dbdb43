// Shows a stage of the explore battles with its enemies, rewards, price and the player's deck, and the other stages of
// its chapter. The base class of GUI_SuppressionPopup2 and of the older GUI_SuppressionPopup.
#pragma once
#include <optional>

#include "engine/Animator.h"
#include "model/missions/ExploreDeck.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
// Declared without their headers, since this header names these types through references and a
// pointer; a source that reads their fields has to include the full definitions.
class ExploreDeckEditor;
namespace gen {
struct COMMON_EXPLOREBATTLE_INFO_STAGE;
}
namespace proto {
struct GS_EXPLORE_BATTLE_START_ACK;
}

// A derived class has to supply Editor(); DeckAfterCancel() and ConfirmDeparture() have working
// defaults and are overridden only where cancelling or departing needs something more.
class StagePopup : public PopupDisplay {
public:
    // Sizes both the star sprites in a block of the stage list and spr_Star of the popup itself,
    // so a change needs matching objects in both places.
    static constexpr int kStars = 3;
    struct PARAM {
        std::int64_t stageKind = 0;
    };
    struct Stage : TutorialSheetItem {
        std::int64_t kind = 0, grade = 0;
        bool isOpen = false, isSelected = false;
        // The defaulted comparison covers the base and the four fields, so two entries for the
        // same stage count as different once isOpen or isSelected differs.
        bool operator==(const Stage&) const = default;
    };
    class StageBlock final : public UISheetBlock<Stage> {
    public:
        Bound<Label> lbl_stage_name{"lbl_stage_name"};
        Bound<Sprite> spr_stageBack{"spr_stageBack"};
        BoundList<Sprite> spr_stars{"obj_Star/spr_stars", kStars};
        Bound<SceneObject> obj_select{"obj_select"}, obj_Star{"obj_Star"}, obj_lock{"obj_lock"};

    protected:
        void OnUpdatedBlock(const Stage& stage) override;
    };
    struct SquadPlace : TutorialSheetItem {  // a place in the deck
        // Empty for a free place, so test it before reading the hero.
        std::optional<ShownHero> hero;
        bool isLeader = false;
        bool operator==(const SquadPlace&) const = default;
    };
    class SquadPlaceBlock final : public UISheetBlock<SquadPlace> {
    public:
        Bound<SceneObject> obj_leader{"obj_leader"};
        BoundGroup<HeroSlot> slot{"HeroSlot"};
        Bound<UIButtonEx> btn_squad{"btn_squad"};

    protected:
        // Assigns the whole list, so whatever m_interactionButtons held before is replaced by
        // btn_squad alone.
        void OnInitialized() override { m_interactionButtons = {btn_squad}; }
        void OnUpdatedBlock(const SquadPlace& place) override;
    };

    Bound<SceneObject> obj_Main{"obj_Main"};  // everything but the deck editor
    Bound<UISheet> sheet_Stagelist{"obj_Main/sheet_Stagelist"}, sheet_Rewardlist{"obj_Main/sheet_Rewardlist"},
        sheet_Squadlist{"obj_Main/sheet_Squadlist"};
    Bound<UIButtonEx> btn_Close{"btn_Close"}, btn_Deplay{"obj_Main/btn_Deplay"}, btn_Sweep{"obj_Main/btn_Sweep"},
        btn_Lock{"obj_Main/btn_Lock"}, btn_Star3{"obj_Main/btn_Star3"},
        btn_TooltipBg{"obj_Main/obj_Tooltip/btn_TooltipBg"}, btn_Help{"obj_Main/btn_Help"};
    Bound<Label> lbl_UseCount{"obj_Main/btn_Deplay/lbl_UseCount"}, lbl_sweep{"obj_Main/btn_Sweep/lbl_sweep"},
        lbl_LockValue{"obj_Main/btn_Lock/lbl_LockValue"};
    Bound<SceneObject> obj_Wave2{"obj_Main/obj_Wave2"}, obj_Wave3{"obj_Main/obj_Wave3"},
        obj_Tooltip{"obj_Main/obj_Tooltip"};
    Bound<Sprite> spr_Wave_Boss2{"obj_Main/obj_Wave2/spr_Wave_Boss2"},
        spr_Wave_Boss3{"obj_Main/obj_Wave3/spr_Wave_Boss3"};
    Bound<Label> lbl_chapter_title{"obj_Main/lbl_chapter_title"}, lbl_monsterName{"obj_Main/lbl_monsterName"},
        lbl_ClearCondition{"obj_Main/obj_Tooltip/lbl_ClearCondition"};
    Bound<Sprite> spr_monster{"obj_Main/spr_monster"}, spr_monster_light{"obj_Main/spr_monster_light"},
        spr_monster_shadow{"obj_Main/spr_monster_shadow"};
    // These are plain scene objects in spite of the prefix, unlike spr_stars in StageBlock, which
    // are sprites.
    BoundList<SceneObject> spr_Star{"obj_Main/spr_Star", kStars};
    BoundList<Animator> ani_suppressionPopup{"ani_suppressionPopup", 3};  // its frame, the target, the monitor

    std::int64_t CurStageKind() const { return m_stage; }
    // Refers to the popup's own deck, so what the caller sees changes with it; copy the deck to
    // keep a state of it.
    const ExploreDeck& Deck() const { return m_deck; }

protected:
    using StageRow = gen::COMMON_EXPLOREBATTLE_INFO_STAGE;
    void OnBuilt() override;
    // Param is the type this signature takes, while PARAM above is the popup's own struct, kept in
    // m_param; the two differ by more than their case.
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool ConfirmToClose(const Button* pressed) override;

    // The result is a pointer, so a caller has to allow for a stage without a row.
    const StageRow* Row() const;
    bool IsReached() const;  // whether the player has won the previous stage of the chapter, if there is one
    virtual ExploreDeckEditor& Editor() = 0;
    // By default cancelling leaves the deck as it is. An override can return another deck, by
    // value, without touching m_deck, which is private.
    virtual ExploreDeck DeckAfterCancel() const { return m_deck; }
    // An override can put a question in between, but then has to call Depart() itself once the
    // player agrees, as the default does at once.
    virtual void ConfirmDeparture() { Depart(); }  // the player has tapped "play", can pay and has chosen heroes
    void Depart();

private:
    enum class Cue { Open, SelectStage, OpenOfficer, ConfirmOfficer, CloseOfficer, Close };
    void Begin();
    void Choose(std::int64_t stage);
    void Play(Cue cue) const;
    Routine PlayClose();

    bool HasChapter() const;  // false: the stage stands alone
    void ShowStages();
    void ShowStage();
    void ShowPrice();
    void ShowRewards();
    void ShowPlaces();

    void OnClickStage(Stage& stage);
    void OnClickPlace();
    // Takes a pointer where a reference would do for a finished deck, so check for null before
    // reading it.
    void OnEdited(const ExploreDeck* deck);
    void OnClickPlay();
    void OnStarted(const proto::GS_EXPLORE_BATTLE_START_ACK& answer);
    void OnClickSweep();
    void OnClickLock();
    void OnClickStars();
    Routine HideToolTip();
    void CloseToolTip();

    PARAM m_param;
    // Kept apart from m_param.stageKind, so choosing another stage need not alter what the popup
    // was opened with. It is 0 until a stage is set.
    std::int64_t m_stage = 0;
    ExploreDeck m_deck;
    // Separate handles, so that the closing animation and the tooltip can run and be stopped
    // independently.
    RoutineHandle m_closing, m_toolTip;
};

}  // namespace game
