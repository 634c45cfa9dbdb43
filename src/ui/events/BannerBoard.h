// Shows banners from the shop's server, one at a time, with a numbered button for each.
//     BannerBoard board{"tex_notice", "obj_loading", "sheet_buttons"};
//     board.Bind(this, &GUI_X::OnTurned);  // in OnBuilt; void OnTurned() shows what else belongs to the banner
//     board.Show(banners);
#pragma once
#include <vector>

#include "platform/shop/records/Banners.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"

namespace game {

class BannerBoard : WindowPart {
public:
    struct Page {
        int number = 1;
        bool isChosen = false;
        bool operator==(const Page&) const = default;
    };
    class PageBlock final : public UISheetBlock<Page> {
    public:
        Bound<UIButtonEx> btn_tab{"btn_tab"};
        Bound<Label> lbl_bannerIndex{"btn_tab/lbl_bannerIndex"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_tab); }
        void OnUpdatedBlock(const Page& page) override;
    };

    BannerBoard(const char* picture, const char* loading, const char* pages)
        : m_picture(picture), m_loading(loading), m_pages(pages) {}
    template <class D>
    void Bind(D* window, void (D::*onTurned)()) {
        BindPages(*window);
        m_onTurned = {window, onTurned};
    }
    void Show(std::vector<UserEventBannerInfo> banners);  // from the first one
    void Turn(std::size_t page);
    void TurnOn() { Turn(m_page + 1 < m_banners.size() ? m_page + 1 : 0); }
    const UserEventBannerInfo* Shown() const { return m_page < m_banners.size() ? &m_banners[m_page] : nullptr; }
    std::vector<UserEventBannerInfo>& Banners() { return m_banners; }
    const UISheet& Pages() const { return *m_pages; }

private:
    void BindPages(GUIDisplay& window);

    Bound<TextureWidget> m_picture;
    Bound<SceneObject> m_loading;
    Bound<UISheet> m_pages;
    Callable<void()> m_onTurned;
    std::vector<UserEventBannerInfo> m_banners;
    std::size_t m_page = 0;
};

}  // namespace game
