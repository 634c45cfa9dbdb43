// Lists an event's missions, with one more reward for all of them. Most events of new heroes look like this.
#pragma once
#include "ui/events/EventFinalReward.h"
#include "ui/events/EventPage.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class EventMissionsPage final : public EventPage {
public:
    class Block : public UISheetBlock<ListedMission> {
    public:
        // Row for one mission. Its button can be used only while a reward waits, and unlike
        // EventMissionLine it offers no way to the mission.
        static constexpr const char* OBJECTID = "sheetblock_Mission";
        BoundGroup<ItemSlot> m_RewardItem{"m_RewardItem"};
        Bound<Label> m_lblMissionTitle{"m_lblMissionTitle"}, m_lblMissionCnt{"m_lblMissionCnt"};
        Bound<ProgressBar> m_prgMission{"m_prgMission"};
        Bound<Button> m_btnObtain{"m_btnObtain"};
        Bound<Label> m_lblButton{"m_btnObtain/m_lblButton"};
        Bound<SceneObject> m_goComplete{"m_goComplete"};

    protected:
        // Names no wish. BindMissions takes the reward for anything other than kGo, so this
        // suffices.
        void OnInitialized() override { NotifyOnClick(m_btnObtain); }
        void OnUpdatedBlock(const ListedMission& mission) override;
    };

    // At most one of these two is visible, and neither while the event has an address for
    // m_texInfo.
    Bound<Sprite> m_sprHero{"m_sprHero"}, m_sprSquareImage{"m_sprSquareImage"};
    Bound<TextureWidget> m_texInfo{"m_texInfo"};
    Bound<Label> m_lblTitleType{"m_lblTitleType"}, m_lblTitle{"m_lblTitle"}, m_lblDesc{"m_lblDesc"};
    Bound<Label> m_lblTime{"m_lblTime"};
    Bound<Button> m_btnNotice{"m_btnNotice"};
    Bound<UISheet> m_sheetMission{"m_sheetMission"};
    Bound<EventFinalReward> finalReward{"finalReward"};

    void Bind(GUIDisplay& window) override;
    // EventPage::Show also calls this right after Draw, so the time is there at once.
    void Tick() override { ShowTimeLeft(m_lblTime); }
    // Finds the row by the mission's Kind and returns its reward slot, not the whole row.
    const SceneObject* PlaceOfReward(std::int64_t mission) const override;

protected:
    void Draw(bool isChosen) override;

private:
    void ShowPicture();
};

}  // namespace game
