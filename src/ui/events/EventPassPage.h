// The page for the pass of a challenge: its tiers with their rewards, the next big reward, and ways to more points.
#pragma once
#include "ui/events/EventPage.h"
#include "ui/shop/PassTierRow.h"

namespace game {

class EventPassPage final : public EventPage {
public:
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblSubTitle{"m_lblSubTitle"}, m_lblRemainTime{"m_lblRemainTime"};
    Bound<Label> m_lblUserPassPoint{"m_lblUserPassPoint"}, m_lblBigRewardPoint{"m_lblBigRewardPoint"};
    Bound<Sprite> m_sprIllust{"m_sprIllust"};
    Bound<TextureWidget> m_TextureMain{"m_TextureMain"};  // of the package that sells the pass
    Bound<SceneObject> _go_Group_Loading{"_go_Group_Loading"}, m_goSpecialLock{"m_goSpecialLock"};
    Bound<UIButtonEx> m_btnGotoMission{"m_btnGotoMission"}, m_btnPointPlus{"m_btnPointPlus"};
    Bound<UIButtonEx> m_btnSpecialPurchase{"m_btnSpecialPurchase"}, m_btnReceiveAll{"m_btnReceiveAll"};
    Bound<UISheet> m_SheetRewardItem{"m_SheetRewardItem"};
    BoundGroups<ItemSlot> m_ListItemBigReward{"m_ListItemBigReward", PassTierRow::kSlots + 1};
    Bound<ProgressBar> m_pgRewardPoint{"m_pgRewardPoint"};

    void Bind(GUIDisplay& window) override;
    void Tick() override;

protected:
    void Draw(bool isChosen) override;

private:
    void ShowTiers(bool isChosen);
    void ShowBigReward() const;
    void OnClickReceiveAll() const;
    void OnClickPointPlus() const;
    void OnClickPurchase() const;
    void OnClickMissions() const;
};

}  // namespace game
