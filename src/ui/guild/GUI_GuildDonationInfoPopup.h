// Lets members donate resources for a research of their guild, or for a building that is being built or upgraded.
//     Open<GUI_GuildDonationInfoPopup>({.research = kind, .level = next});
//     Open<GUI_GuildDonationInfoPopup>({.building = building});
#pragma once
#include "model/guild/GuildDonation.h"
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/guild/GuildResearchPart.h"
#include "ui/messages/MessageBox.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_GUILD_RESEARCH;

class GUI_GuildDonationInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID building = {};
        std::int64_t research = 0;  // used when no building is given
        std::int64_t level = 0;     // the level to research
    };
    struct ItemData {
        std::int64_t resource = 0, needed = 0, given = 0;
        std::int64_t price = 0;  // of one step, in gold if the bonus is Gold
        bool isEnough = false, isUsable = false;
        std::int32_t bonus = 0;  // an EnumGuildBonusKind
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Label> lblAssetName{"lblAssetName"}, lblAsset{"lblAsset"}, lblDonate{"btnDonate/lblDonate"};
        Bound<ProgressBar> barAsset{"barAsset"};
        Bound<UIButtonEx> btnDonate{"btnDonate"};
        Bound<Sprite> sprDonateIcon{"btnDonate/sprDonateIcon"};
        Bound<SceneObject> goComplete{"goComplete"}, goDonation{"goDonation"};
        Bound<SceneObject> goBonus_Item{"goBonus_Item"}, goBonus_Mul{"goBonus_Mul"};
        Bound<Label> lblMulBonus{"goBonus_Mul/lblMulBonus"};
        Bound<Animator> fxBonus{"fxBonus"};
        KeptUIEffect gauge{"fxGaugeRoot"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        void PlayWhatIsNew(const ItemData& item);
        Routine PlayBonus(std::string_view state);
        ItemData m_shown;
    };

    Bound<Label> lbl_Title{"lbl_Title"};
    BoundGroup<GuildResearchPart> research{"go_Research"};
    Bound<SceneObject> go_Building{"go_Building"};
    Bound<Sprite> spr_Building{"go_Building/spr_Building"};
    Bound<Label> lbl_BuildingName{"go_Building/lbl_BuildingName"}, lbl_progress{"go_Building/lbl_progress"};
    Bound<ProgressBar> bar_Progress{"go_Building/bar_Progress"};
    Bound<Label> lbl_ContributeCount{"lbl_ContributeCount"}, lbl_ContributeRegenTime{"lbl_ContributeRegenTime"};
    Bound<UISheet> sheetAsset{"sheetAsset"};
    Bound<UIButtonEx> btn_DonationGold{"btn_DonationGold"};
    Bound<Button> btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    bool IsForBuilding() const { return !m_param.building.IsEmpty(); }
    std::optional<GuildProject> Project() const;
    bool CanBeReached() const;  // whether members can use the building's land

    void ShowAll();
    void ShowBuilding();
    void PassTime();
    void OnResearched(const DATA_BASE_INFO_GUILD_RESEARCH& changed);
    void OnClickDonate(ItemData& item);
    void OnClickGold();
    void ChooseGold();
    void KeepGoldChoice();
    std::vector<MessageBox::WayBack> WayBack() const;  // back from where more resources can be had

    PARAM m_param;
    std::int64_t m_goldSteps = 0;  // the most that the player can choose
};

}  // namespace game
