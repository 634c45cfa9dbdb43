/*
 * Keeps a list of banners and shows one of them, with a row of numbered buttons to switch. Show()
 * stores the list and goes through Turn(), as does a tap on a button. Turn() sets m_page, redraws
 * the buttons and the picture, then calls m_onTurned, so the window has to be bound first.
 */
#include "ui/events/BannerBoard.h"

#include "model/events/EventNoticeImageUploadTime.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "ui/controls/WebPicture.h"
#include "world/sound/SoundManager.h"

namespace game {

void BannerBoard::BindPages(GUIDisplay& window) {
    m_pages->m_itemAccumDirection = eDirection::LeftToRight;
    ListenToRows<Page>(window, m_pages, eSheetEvent::ItemNotify, [this](const Page& page) {
        SoundManager::Play_SFX(kClickSound);
        // Buttons count from 1 and m_banners from 0: button 3 turns to index 2.
        Turn(static_cast<std::size_t>(page.number - 1));
    });
}
void BannerBoard::Show(std::vector<UserEventBannerInfo> banners) {
    m_banners = std::move(banners);
    Turn(0);
}
// A page past the end, or an empty list, leaves the picture as it is but still reports the turn.
void BannerBoard::Turn(std::size_t page) {
    m_page = page;
    std::vector<Page> pages;
    for (std::size_t i = 0; i < m_banners.size(); ++i) pages.push_back({static_cast<int>(i) + 1, i == m_page});
    m_pages->ShowItems<PageBlock>(std::move(pages), &Page::number);
    if (const UserEventBannerInfo* const banner = Shown()) {
        const EventBannerInfoByLangueType& info = banner->BannerInfo;
        const int slot = static_cast<int>(banner->BannerID);
        if (!EventNoticeImageUploadTime::IsKnown(slot, info.m_nBannerImageSaveDate))  // the picture may have changed
            HttpImageDownloadManager::Instance().ReleaseTexture(info.m_nBannerImageURL);
        Util::SetWholeTexture(m_picture, info.m_nBannerImageURL, m_loading);
    }
    m_onTurned();
}
void BannerBoard::PageBlock::OnUpdatedBlock(const Page& page) {
    lbl_bannerIndex->text = std::to_string(page.number);
    SetUsable(btn_tab, !page.isChosen);
}

}  // namespace game
