/*
 * Rewords drafts of the event windows, so that what the game shows by pictures, covers, arrows or
 * buttons can be read as text. The tables at the end pair each window or row type with the
 * function that edits its draft. Each function gets the game's own window or block as const,
 * together with a draft already filled, and changes only the draft. Of gives null for what the
 * draft doesn't hold, so its result is tested first.
 */
#include <algorithm>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/events/EventLadderPage.h"
#include "ui/events/EventRoulettePage.h"
#include "ui/events/GUI_AdvertisementDlgPopup.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/events/GUI_MissionEventWindow.h"
#include "ui/events/NewcomerPopup.h"
#include "ui/items/ListedContent.h"

namespace game {

// News are pictures, and their addresses on the web tell what they show.
static void TellPicture(const GUI_EventNoticePopup& news, PartDraft& part) {
    const UserEventBannerInfo* const banner = news.board.Shown();
    const std::string address = banner ? banner->BannerInfo.m_nBannerImageURL : "";
    // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole address is the
    // name. With one, "news/summer_sale.png" gives "summer_sale.png".
    const std::string name = address.substr(address.rfind('/') + 1);
    part.TellFirst(Said(PlainWords(name.substr(0, name.rfind('.')))));  // without ".png"
}

// An event that isn't going on has a cover.
static void TellPause(const GUI_MissionEventWindow& challenges, PartDraft& part) {
    for (const auto* const half : {&*challenges.normal, &*challenges.limited}) {
        std::string* const title = part.Of(*half->lblTitle);
        if (half->cover->active() && title) Append(*title, Said("none goes on now"), ": ");
    }
}

// Rows

static void TellGroup(const GUI_EventWindow::Block& group, RowDraft& row) {  // an arrow shows whether it is unfolded
    // Only a heading has no event id; the rows of real events stay as they are. The words say what
    // a touch will do, so an unfolded group offers to hide its events.
    if (group.GetItemData()->event.id.IsEmpty())
        row.Tell(Said(group.GetItemData()->isUnfolded ? "hide its events" : "show its events"));
}
static void TellAdvert(const GUI_AdvertisementDlgPopup::Block& advert, RowDraft& row) {
    if (!advert.btn_View->object().active() || advert.GetItemData()->isNext) return;
    row.Hide(*advert.lbl_View);
    row.Tell(*Format(Said("after advert {0}"), advert.GetItemData()->Index));
}
static void TellDay(const GUI_EventWeekPopup::AttendanceBlock& day, RowDraft& row) {
    const auto& shown = *day.GetItemData();
    const ObjID& reward = shown.reward;
    if (shown.isPremium && reward.IsEmpty()) {  // the package brings nothing more on this day
        // The flag below must be set after this reset, which would clear it again.
        row = {};
        row.onlyTells = true;
        return;
    }
    // On a day that isn't premium, an empty reward means that the player picks one. An amount
    // below 1 is told as 1.
    const std::string what =
        reward.IsEmpty() ? Said("what you choose")
                         : *Format("{0} {1}", NameOfContent(reward), std::max<std::int64_t>(reward.Value1(), 1));
    row.TellOnly(OneLine(Util::TextFormat("COMMON_UI_ATTENDANCE_DAY", shown.step)) + ": " + what);
    row.isChosen = false;  // here the mark means that it may be chosen
}
static void NamePrize(const EventRoulettePage::Block& prize, RowDraft& row) {
    // The count must be read before TellOnly replaces the words it comes from. starts_with gives 0
    // or 1, which serves as the offset: "X5" becomes "5", and "5" stays.
    const std::string count = row.Joined();
    row.TellOnly(NameOfContent(prize.GetItemData()->reward) + " " + count.substr(count.starts_with('X')));
}
// A button below the rewards of a step takes them, once the player has got so far.
static void NameTracks(const EventLadderPage::Block& step, RowDraft& row) {
    for (const auto& [track, told] :
         {std::pair(&step.normal, &step.GetItemData()->normal), {&step.premium, &step.GetItemData()->premium}}) {
        Thing* const button = row.Of(*(*track)->btnSelect);
        if (!button) continue;
        for (Thing& thing : row.things) {
            if (&thing == button || !IsWithin(*thing.object, track->object())) continue;
            // The button's name goes in front of each reward of its track, so it must still be
            // plain here. Its own mark is added only after this loop, or the rewards would carry
            // it too.
            thing.name = button->name + ": " + thing.name;
            if (told->state == AchievementRewardState::Finished) thing.name += Mark("taken");
        }
        // Only a completed step has something to take. In any other state, also once it is taken,
        // the button is hidden.
        if (told->state == AchievementRewardState::Completed)
            button->name += Mark("to take");
        else
            row.Hide(*(*track)->btnSelect);
    }
}
static void TellTab(const NewcomerPopup::TabBlock& tab, RowDraft& row) {
    if (tab.Sheet()->ItemCount() > 1) return;
    row = {};  // a single tab is no choice
    row.onlyTells = true;
}
static void TellMission(const NewcomerPopup::MissionBlock& mission, RowDraft& row) {
    row.isTaken |= mission.GetItemData()->IsTaken();
}

extern const std::vector<WindowTeller> kEventsWindows = {Reads<GUI_MissionEventWindow>(&TellPause),
                                                         Reads<GUI_EventNoticePopup>(&TellPicture)};
extern const std::vector<RowTeller> kEventsRows = {Reads<GUI_EventWindow::Block>(&TellGroup),
                                                   Reads<GUI_AdvertisementDlgPopup::Block>(&TellAdvert),
                                                   Reads<GUI_EventWeekPopup::AttendanceBlock>(&TellDay),
                                                   Reads<EventRoulettePage::Block>(&NamePrize),
                                                   Reads<EventLadderPage::Block>(&NameTracks),
                                                   Reads<NewcomerPopup::TabBlock>(&TellTab),
                                                   Reads<NewcomerPopup::MissionBlock>(&TellMission)};

}  // namespace game
