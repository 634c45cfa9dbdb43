// Lists where the player can get something that he lacks, and leads him there.
//     if (GUI_RewardGetInfoPopup::CanOpen(item)) Open<GUI_RewardGetInfoPopup>({item, {PrefabID()}});
#pragma once
#include "core/ObjID.h"
#include "ui/items/RewardSources.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

namespace proto {
// A declaration is enough here, since the answer is only taken by reference.
struct GS_GLOBALPVP_ENTER_MAIN_ACK;
}

class GUI_RewardGetInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        // Holds category and kind in one number. For 0, CanOpen returns false and the popup closes
        // as soon as it opens.
        std::uint64_t ContentID = 0;
        std::vector<std::string> closeDisplays = {};  // other displays to close when the player leaves for a source
    };
    static bool CanOpen(std::uint64_t contentID);  // whether any source is known

    // A row for a source other than a shop. Level and grade are optional, and their parts are
    // hidden if the source has none.
    class Block : public UISheetBlock<RewardSource> {
    public:
        Bound<Sprite> m_sprIcon{"m_sprIcon"}, sprLevelUIBG{"goLevelUI/sprLevelUIBG"};
        Bound<Label> m_lblName{"m_lblName"}, lblNameWithLevelUI{"lblNameWithLevelUI"},
            lblLevelUI{"goLevelUI/lblLevelUI"};
        Bound<SceneObject> m_goGradeParent{"m_goGradeParent"}, goLevelUI{"goLevelUI"};
        // As many of these are shown as the source's grade says, counted from the first, so a
        // grade above 3 looks like 3.
        BoundList<SceneObject> m_listGOGrade{"m_goGradeParent/m_listGOGrade", 3};
        Bound<Button> m_btnGoto{"m_btnGoto"};

    protected:
        // The click reaches OnGoto through the sheet, together with the row's source.
        void OnInitialized() override { NotifyOnClick(m_btnGoto); }
        void OnUpdatedBlock(const RewardSource& source) override;
    };
    // A row for a shop, which may sell a hero. OnUpdatedBlock picks the button and the marks by
    // the hero's recruit guide.
    class ShopBlock : public UISheetBlock<ShopSource> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_shop";
        Bound<Sprite> Sprite_Hero{"Sprite_Hero"};
        Bound<Label> label_quantity{"label_quantity"}, label_info{"label_info"};
        Bound<Button> Button_goto{"Button_goto"};
        // For a hero, go_gem stands for the guide Gacha, and go_sale and go_shop for Shop. Other
        // shop rows show go_shop alone.
        Bound<SceneObject> go_sale{"go_sale"}, go_shop{"go_shop"}, go_gem{"go_gem"};

    protected:
        void OnInitialized() override { NotifyOnClick(Button_goto); }
        void OnUpdatedBlock(const ShopSource& source) override;
    };

    Bound<GUI_ItemSlotWrapper> m_itemSlot{"m_itemSlot"};
    Bound<Label> m_lblTargetName{"m_lblTargetName"}, m_lblTargetDesc{"m_lblTargetDesc"};
    Bound<UISheet> m_Sheet{"m_Sheet"};
    // Added to the close buttons in OnBuilt, so it has no handler of its own here.
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowAll();
    void OnGoto(RewardSource& source);
    void OnGotoShop(ShopSource& source);
    void Leave();  // closes this popup and closeDisplays
    void OnArenaEntered(const proto::GS_GLOBALPVP_ENTER_MAIN_ACK& answer);

    PARAM m_param;
    // True from a click on an arena shop source until the arena's answer comes or another such row
    // is chosen.
    bool m_goesToArena = false;
};

}  // namespace game
