#include <algorithm>

#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/events/GUI_MissionEventWindow.h"

namespace game {

// News are pictures, and the web calls them after what they show.
static void TellPicture(const GUI_EventNoticePopup& news, SeenPart& part) {
    const UserEventBannerInfo* const banner = news.board.Shown();
    const std::string address = banner ? banner->BannerInfo.m_nBannerImageURL : "";
    const std::string shown = Said(PlainWords(address.substr(address.rfind('/') + 1)));
    if (!shown.empty()) part.texts.insert(part.texts.begin(), shown);
}

// What doesn't go on is covered.
static void TellPause(const GUI_MissionEventWindow& challenges, SeenPart& part) {
    for (const auto* const half : {&*challenges.normal, &*challenges.limited}) {
        const auto title = std::ranges::find(part.texts, OneLine(half->lblTitle->text));
        if (half->cover->active() && title != part.texts.end()) Append(*title, Said("none goes on now"), ": ");
    }
}

extern const std::vector<WindowTeller> kEventsWindows = {Reads<GUI_MissionEventWindow>(&TellPause),
                                                         Reads<GUI_EventNoticePopup>(&TellPicture)};

}  // namespace game
