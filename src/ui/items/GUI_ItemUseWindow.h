// Lists items that give the player food, oil, iron or dollars. If he couldn't pay for something, it also tells how much
// of each resource he needs.
//     Util::GotoResourceRequirement(EnumResourcePoint::Oil, farm, {{PrefabID(), m_param}});  // see ResourceLack.h
#pragma once
#include <map>

#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ItemUseWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // The player wants more of a resource, couldn't pay for something, or wants honour points.
    enum class OpenType { RESOURCE_CHARGE, RESOURCE_LACK, USER_POINT };
    struct PARAM {
        OpenType eOpenType = OpenType::RESOURCE_CHARGE;
        EnumResourcePoint eTabCategory = EnumResourcePoint::Food;  // food, oil, iron or dollars
        ObjID requirement = {};                                    // what the player couldn't pay for; Value2: how many
        int nHistoryCount = 0;                                     // windows that going back reopens besides the last
    };
    struct ItemData {
        std::int64_t kind = 0, held = 0;
        EnumResourcePoint resource{};
        bool canBuy = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Item_block";
        BoundGroup<ItemSlot> slot_Item{"slot_Item"};
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_SubTitle{"lbl_SubTitle"}, lbl_Gold{"btn_Buy/lbl_Gold"};
        Bound<Button> btn_UseContinue{"btn_UseContinue"}, btn_Buy{"btn_Buy"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    static constexpr int kTabs = 4;

    Tabs tabs{"m_btn_Tab", "m_Root_SelectTab", kTabs};
    BoundList<Label> m_lbl_Tab{"m_lbl_Tab", kTabs};
    BoundList<SceneObject> goNotEnough{"goNotEnough", kTabs};
    Bound<Label> m_lbl_Desc{"m_lbl_Desc"};
    Bound<SceneObject> m_Root_SpriteType_1{"m_Root_SpriteType_1"};  // picture while the tab's resource isn't needed
    Bound<SceneObject> m_Root_SpriteType_2{"m_Root_SpriteType_2"};  // picture while the tab's resource is needed
    Bound<UISheet> m_Sheet{"m_Sheet"};

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin();
    void ShowAll();
    void ShowNeeds();
    void GoToHeld();
    void OnTab(int tab);
    void OnClickItem(ItemData& item);

    PARAM m_param;
    std::map<EnumResourcePoint, std::int64_t> m_needs;
    EnumResourcePoint m_lacking{};  // the resource that the player lacks, even if the amount isn't known
};

}  // namespace game
