// The shop window: a strip of tabs, and below it the offers of the selected tab.
//     GUI_ShopWindow::OpenPackage(kind);  // shows that product, also when the shop is open already
//     GUI_ShopWindow::OpenTabGroup(GroupCode::GOLD_SHOP);
#pragma once
#include <set>

#include "platform/shop/records/Tabs.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/OpenShop.h"
#include "ui/shop/ShopBanner.h"
#include "ui/shop/ShopRow.h"

namespace game {

struct PackageShopData;

class GUI_ShopWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    using PARAM = ShopParam;
    // historyCount: how many more steps of the window history the back button undoes.
    static void OpenTabGroup(int group, int historyCount = 0);
    static void OpenPackage(std::int64_t packageKind);
    static const ShopTabInfoEx* TabOf(const PackageShopData& package);  // the tab that lists it; null: none

    struct Tab {
        int kind = 0;
        std::string title, recommendation;
        std::string icon, iconSelected;
        bool isNew = false;
        bool operator==(const Tab&) const = default;
    };
    class TabBlock : public UISheetBlock<Tab> {
    public:
        static constexpr const char* OBJECTID = "block_tab";
        Bound<Label> m_lblTabName{"m_lblTabName"}, lbl_RedLabel{"lbl_RedLabel"};
        Bound<Sprite> m_sprSetGroupBG{"m_sprSetGroupBG"}, m_sprPicto{"m_sprPicto"};
        Bound<SceneObject> m_fx_root{"m_fx_root"}, m_newMark{"m_newMark"};

    protected:
        void OnInitialized() override { m_onSelectObjects = {m_fx_root}; }
        void OnStateSelected() override { ShowState(); }
        void OnStateUnselected() override { ShowState(); }
        void OnUpdatedBlock(const Tab& tab) override;

    private:
        void ShowState();
    };
    struct Page {
        Bound<UISheet> list{"list"};
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"};  // above the list
        Bound<TextureWidget> tex_MainImage{"tex_MainImage"};
        Bound<Sprite> spr_Header{"spr_Header"};
        Bound<SceneObject> go_HeaderBG_Gem{"go_HeaderBG_Gem"}, go_HeaderBG_Gold{"go_HeaderBG_Gold"};
    };

    Bound<UISheet> Sheet_TabList{"Sheet_TabList"};
    BoundGroups<Page> pages{"page", UIFormType::LEVELUP_SHOP + 1};  // by UIFormType
    const Page* CurrentPage() const;                                // null: nothing is offered

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void ShowProduct(int kind);
    void ShowTab(const ShopTabInfoEx* tab);  // scrolls to the first product that can be bought; null: the current tab
    void ShowAll();
    void ShowTabs(const std::vector<const ShopTabInfoEx*>& offered);
    void ShowHeader();
    void ShowTimes();
    void OnClickTab(Tab& tab);
    void OnBuy(ShopRow& row);
    void OnFollow(ShopBanner& banner);

    PARAM m_param;
    std::set<int> m_seenTabs;  // tabs opened since the window opened; their "new" marks are off
};

}  // namespace game
