// The field map's bar of the player's marches and stationed squads or, after a tap on its switch, of his outposts.
// After them come the places that are free, newly opened or locked.
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/SlotBar.h"
#include "ui/main/SquadActivity.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct BATTLE_FINISH_RESULT_SQUAD;
struct DATA_BASE_INFO_FIELDTASK;
struct DATA_BASE_INFO_NEWMARK;
struct FODIsleOutpost;

class GUI_MainSquadStatusMenuBar final : public SlotBar {
public:
    enum class UIState { Squad, Outpost, End };
    enum class SlotState { EMPTY, USE, LOCK, OPENABLE, GONE };  // GONE: only while the bar switches modes

    struct Slot {
        int place = 0;  // by which the sheet keeps the slot's block
        UIState mode = UIState::Squad;
        SlotState state{};
        ObjID march, host;  // the host of stationed squads, or the outpost
        std::vector<ObjID> squads;
        bool unlocks = false;                               // its unlocking animation plays
        enum class Switch { Done, Waits, Plays } toMode{};  // state of the switch from the other mode
        bool hadOther = false;                              // the other mode had a slot in this place
        bool operator==(const Slot&) const = default;
    };

    class Block final : public UISheetBlock<Slot> {
    public:
        Bound<SceneObject> goParentSquadSlot{"goParentSquadSlot"}, goParentOutpostSlot{"goParentOutpostSlot"};
        Bound<Animator> aniSquadSlot{"goParentSquadSlot"}, aniOutpostSlot{"goParentOutpostSlot"};
        Bound<SceneObject> goSquadSlotUse{"goParentSquadSlot/goSquadSlotUse"};
        Bound<SceneObject> goSquadSlotEmpty{"goParentSquadSlot/goSquadSlotEmpty"};
        Bound<SceneObject> goSquadSlotLock{"goParentSquadSlot/goSquadSlotLock"};
        Bound<SceneObject> goWaitIcon{"goParentSquadSlot/goSquadSlotUse/goWaitIcon"};
        Bound<Label> lblWaitNumber{"goParentSquadSlot/goSquadSlotUse/goWaitIcon/lblWaitNumber"},
            lblWaitDesc{"goParentSquadSlot/goSquadSlotUse/goWaitIcon/lblWaitDesc"};
        Bound<Sprite> sprSquadIcon{"goParentSquadSlot/goSquadSlotUse/sprSquadIcon"};
        Bound<ProgressBar> prgSquadTime{"goParentSquadSlot/goSquadSlotUse/prgSquadTime"};
        Bound<Label> lblSquadTime{"goParentSquadSlot/goSquadSlotUse/lblSquadTime"},
            lblSquadState{"goParentSquadSlot/goSquadSlotUse/lblSquadState"};
        Bound<Sprite> sprSquadResourceCollectIcon{"goParentSquadSlot/goSquadSlotUse/sprSquadResourceCollectIcon"};
        Bound<Label> lblSquadResourceCollect{"goParentSquadSlot/goSquadSlotUse/lblSquadResourceCollect"};
        Bound<Label> lblSquadSpeechBubble{"lblSquadSpeechBubble"},
            lblRelayActionCount{"goParentSquadSlot/goSquadSlotUse/lblRelayActionCount"};
        Bound<Animator> aniSquadBattleResult{"aniSquadBattleResult"};
        Bound<SceneObject> goSquadStateIconRoot{"goParentSquadSlot/goSquadSlotUse/goSquadStateIconRoot"};
        Bound<SceneObject> goSquadStateIconBasicRoot{
            "goParentSquadSlot/goSquadSlotUse/goSquadStateIconRoot/goSquadStateIconBasicRoot"};
        Bound<Sprite> sprSquadStateIcon{
            "goParentSquadSlot/goSquadSlotUse/goSquadStateIconRoot/goSquadStateIconBasicRoot/sprSquadStateIcon"};
        Bound<Sprite> sprSquadStateBG{
            "goParentSquadSlot/goSquadSlotUse/goSquadStateIconRoot/goSquadStateIconBasicRoot/sprSquadStateBG"};
        Bound<SceneObject> goSquadBattleIcon{
            "goParentSquadSlot/goSquadSlotUse/goSquadStateIconRoot/listGoSquadStateIcon0"};  // shown in a battle
        Bound<SceneObject> goToolTipRoot{"goToolTipRoot"};
        KeptUIEffect unlockEffect{"goSquadSlotActiveFxDm"};
        Bound<SceneObject> goOutpostSlotUse{"goParentOutpostSlot/goOutpostSlotUse"};
        Bound<SceneObject> goOutpostSlotEmpty{"goParentOutpostSlot/goOutpostSlotEmpty"};
        Bound<SceneObject> goOutpostSlotLock{"goParentOutpostSlot/goOutpostSlotLock"};
        Bound<Label> lblOutpostName{"goParentOutpostSlot/goOutpostSlotUse/lblOutpostName"},
            lblOutpostDistance{"goParentOutpostSlot/goOutpostSlotUse/lblOutpostDistance"};
        Bound<Label> lblHeroCount{"goParentOutpostSlot/goOutpostSlotUse/lblHeroCount"};
        Bound<Sprite> sprOutpostIcon{"goParentOutpostSlot/goOutpostSlotUse/sprOutpostIcon"},
            sprOutpostIconEmpty{"sprOutpostIconEmpty"};
        Bound<ProgressBar> barOutpostTime{"goParentOutpostSlot/goOutpostSlotUse/barOutpostTime"};
        Bound<SceneObject> goOutpostStateIconRoot{"goParentOutpostSlot/goOutpostSlotUse/goOutpostStateIconRoot"};
        Bound<Sprite> sprOutpostStateIcon{
            "goParentOutpostSlot/goOutpostSlotUse/goOutpostStateIconRoot/sprOutpostStateIcon"};
        Bound<Sprite> sprOutpostStateBG{
            "goParentOutpostSlot/goOutpostSlotUse/goOutpostStateIconRoot/sprOutpostStateBG"};

        void ShowBattleResult(const BATTLE_FINISH_RESULT_SQUAD& result);
        void ShowOutpostLearnToolTip();

    protected:
        void OnUpdatedBlock(const Slot& slot) override;
        void update() override;
        void onDisable() override;

    private:
        void ShowParts(const Slot& slot);
        void ShowPlace(const Slot& slot);
        void ShowSquad(const Slot& slot);
        void ShowClock();
        void ShowOutpost(const Slot& slot);
        void SayStartLine(const Slot& slot);
        Routine PlayBattleResult(bool win, std::string speech);
        Routine Say(std::string speech, double length);

        SquadActivity m_activity;
        Slot::Switch m_toMode{};
        ObjID m_march, m_started;        // the march in this place, and the one that has said its first line
        RoutineHandle m_result, m_hint;  // while m_result runs, the place isn't redrawn
    };

    struct StateToggle {
        Bound<Sprite> icon{"icon"};
        Bound<SceneObject> goLight{"goLight"}, goInActive{"goInActive"};
    };
    struct ToggleNudge {
        Bound<Label> lblCount{"lblCount"};
    };
    Bound<UIButtonEx> btn_SheetToggle{"btn_SheetToggle"};
    Bound<UISheet> sheetSquadStatus{"sheetSquadStatus"};
    BoundGroups<StateToggle> listStateToggle{"listStateToggle", 2};
    BoundGroups<ToggleNudge> listToggleNudge{"listToggleNudge", 2};

    void PlayEffectSlotUnlock();  // shows newly opened places and plays their animation

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void DrawSlots() override;
    std::vector<ObjID> OpenedMarks() const override;

private:
    std::vector<Slot> Slots() const;
    void ShowAll();
    void ShowNews();
    void OnClickFieldTaskToggle();
    Routine SwitchMode(int before);
    void OnClickSlot(Slot& slot);
    void OnMarksChanged(const DATA_BASE_INFO_NEWMARK& changed);
    void OnMarchesChanged(const DATA_BASE_INFO_FIELDTASK& changed);
    void OnBattleResult(const BATTLE_FINISH_RESULT_SQUAD& result);
    template <class Call>
    void ForEachBlock(const Call& call);

    static inline UIState s_mode = UIState::Squad;  // kept while the bar is closed
    RoutineHandle m_switch;
    bool m_isSwitching = false;
    int m_before = 0, m_switched = 0;  // number of places in the old mode, and of those that have switched
};

}  // namespace game
