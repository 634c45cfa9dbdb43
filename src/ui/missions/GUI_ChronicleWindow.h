// Shows the chronicle of the server, step by step: its story, the mission of all players together, and the rewards.
//     if (GUI_ChronicleWindow::TryOpen()) …  // not while the player is on another server
#pragma once
#include <set>

#include "engine/Animator.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct ChronicleRow;
namespace proto {
struct GS_CHRONICLE_WORLDMISSION_ACK;
struct GS_CHRONICLE_WORLDMISSION_REWARD_ACK;
}  // namespace proto

class GUI_ChronicleWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    static bool TryOpen();

    enum class State { Ahead, Running, Over };
    struct ItemData : TutorialSheetItem {
        const ChronicleRow* row = nullptr;
        State state{};
        std::int64_t beginTime = 0, endTime = 0;  // seconds after the chronicle's start
        std::int64_t count = 0, most = 0;         // of the step's mission
        bool hasSucceeded = false;
        std::uint32_t refusal = 0;  // why its reward can't be taken; 0: it can
        bool showsStory = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr int kSlots = 3;
        enum { kTake, kTurn };                                            // what its buttons tell the sheet
        Bound<SceneObject> obj_base{"obj_base"}, obj_story{"obj_story"};  // the two sides of the card
        Bound<SceneObject> obj_lock{"obj_lock"}, obj_finished{"obj_finished"}, obj_rewarded{"obj_rewarded"};
        Bound<TextureWidget> texture_bg{"texture_bg"};
        Bound<Label> lbl_title{"obj_base/lbl_title"}, lbl_contents{"obj_base/lbl_contents"};
        Bound<Label> lbl_storyTitle{"obj_story/lbl_storyTitle"}, lbl_story{"obj_story/lbl_story"};
        Bound<UIButtonEx> btn_showStory{"obj_base/btn_showStory"}, btn_closeStory{"obj_story/btn_closeStory"};
        BoundList<Sprite> spr_contentsCustom{"obj_base/spr_contentsCustom", kSlots};
        BoundGroups<ItemSlot> rewardItemSlots{"obj_base/rewardItemSlots", kSlots};
        BoundList<UIButtonEx> btn_contents{"obj_base/btn_contents", kSlots};
        Bound<Label> lbl_missionContents{"obj_base/lbl_missionContents"}, lbl_openTime{"obj_base/lbl_openTime"};
        Bound<SceneObject> obj_missionProgress{"obj_base/obj_missionProgress"};
        Bound<Label> lbl_remainTime{"obj_base/obj_missionProgress/lbl_remainTime"};
        Bound<Label> lbl_missionCount{"obj_base/obj_missionProgress/lbl_missionCount"};
        Bound<ProgressBar> bar_missionCount{"obj_base/obj_missionProgress/bar_missionCount"};
        Bound<Label> lbl_missionNotProgress{"obj_base/lbl_missionNotProgress"};
        Bound<Animator> ani_storycard{""};
        KeptUIEffect running{"obj_effectRoot"};

        void ShowTime();

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& step) override;
        void onDisable() override { running.Show(""); }

    private:
        void ShowSlot(const ItemData& step, std::size_t slot);
        void ShowMission(const ItemData& step);
        void OnClickSlot(std::size_t slot);
    };
    Bound<UISheet> sheet{"sheet"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForMissions();
    void ShowAll();
    void PassTime();
    void OnNotice(ItemData& step, int wish);
    Routine Turn(std::int64_t kind, Ref<Animator> card);
    void OnTold(const proto::GS_CHRONICLE_WORLDMISSION_ACK& answer);
    void OnRewarded(const proto::GS_CHRONICLE_WORLDMISSION_REWARD_ACK& answer);

    std::set<std::int64_t> m_turned;  // cards that show their story
    bool m_hasScrolled = false;
    std::int32_t m_shownTime = 0;  // time count of the chronicle at the last draw
};

}  // namespace game
