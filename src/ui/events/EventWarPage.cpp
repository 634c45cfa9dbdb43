/*
 * Shows an event in which points are gathered, with its texts, its reward steps and either a
 * ranking or the next reward. Draw first works out m_ranking from the event, and the other methods
 * and the reward button rely on it. Rankings are requested from the server when the page is
 * chosen, while the drawing itself reads what RankingManager holds at that moment.
 */
#include "ui/events/EventWarPage.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/events/MissionEventManager.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Battles.h"
#include "ui/controls/WebPicture.h"
#include "ui/events/GUI_EventRewardPopup.h"
#include "ui/events/GUI_EventRewardSeasonPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void EventWarPage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    rewards->Bind(window);
    Listen(window, m_btnNotice, [this] { OpenNotice(); });
    Listen(window, m_btnMove, [this] { GoToTarget(); });
    Listen(window, m_btnSeasonRanking, [] { game::Open<GUI_EventRewardSeasonPopup>(); });
    const auto openRewards = [this] {
        // Without a reward group there is nothing to open, so the click stays silent too.
        if (m_ranking.rewardGroup <= 0) return;
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_RANKING);
        game::Open<GUI_EventRewardPopup>({.rankingKind = m_ranking.kind, .rewardKind = m_ranking.rewardKind});
    };
    Listen(window, ranking->m_btnRanking, openRewards, "");
}

void EventWarPage::Hide() {
    Util::CloseToolTip();
    EventPage::Hide();
}

// The texts and the requests belong to choosing the page. Other redraws only show the data at hand
// again and send nothing. A ranking kind above 0 selects the ranking, otherwise the next reward
// takes its place.
void EventWarPage::Draw(bool isChosen) {
    m_ranking = RankingOf(Event());
    if (isChosen) {
        ShowTexts();
        AskForRankings();
    }
    rewards->Show(Event().points, StepsOf(Event()), isChosen);
    game::Show(&next.object(), m_ranking.kind <= 0);
    game::Show(&ranking.object(), m_ranking.kind > 0);
    m_ranking.kind > 0 ? ShowRanking() : ShowNext();
    game::Show(m_btnSeasonRanking, IsOfSeason());
    constexpr int kLast = 200;
    // Ranks are capped for display: 57 is shown as 57, while 200 and 350 both use the second text
    // with 200.
    const int season = std::min(Global::RankingManager().GetMySeasonRanking(), kLast);
    Util::TextFormatTo(m_lblSeasonRanking, season < kLast ? "COMMON_RANKING_MY_RANKING" : "COMMON_RANKING_OVER",
                       season);
}
// Collects the kinds first, so that the event's ranking and the season's go out in one request. An
// event with neither sends nothing.
void EventWarPage::AskForRankings() const {
    std::vector<std::int32_t> kinds;
    if (m_ranking.kind > 0) kinds.push_back(m_ranking.kind);
    if (IsOfSeason()) {
        kinds.push_back(static_cast<std::int32_t>(COMMON_RANKING_INFO::Instance().GetRankingKind(
            EnumRankingTargetKind::User, EnumRankingPointType::Event_Season_ServerLife)));
        SendHandle::SendGS_RANK_SEASON_POINT_LIST_REQ(false);
    }
    if (!kinds.empty()) SendHandle::SendGS_RANK_SIMPLE_REQ(kinds);
}

void EventWarPage::ShowTexts() {
    const LiveEvent& event = Event();
    // The built-in sprite and the loaded picture exclude each other: an event with an address
    // hides the sprite. The picture is hidden and its name cleared before a new one is set, so
    // that nothing of the previous event remains.
    game::Show(m_sprInfo, event.address.empty());
    Util::SpriteTo(m_sprInfo, event.sprite);
    game::Show(m_texInfo, false);
    m_texInfo->textureName = {};  // drops a picture that is still loading
    if (!event.address.empty()) Util::SetTexture(m_texInfo, event.address, nullptr);
    Util::TextTo(m_lblTitleType, event.type);
    Util::TextTo(m_lblTitleDesc, event.title);
    // Lines that the event doesn't have are blanked rather than skipped, as the labels may still
    // hold the text of another event.
    for (std::size_t i = 0; i < m_lblDesc.size(); ++i) {
        Util::TextTo(m_lblDesc[i], i < event.lines.size() ? event.lines[i] : "");
        game::Show(m_sprDesc[i],
                   Util::SpriteTo(m_sprDesc[i], i < event.lineSprites.size() ? event.lineSprites[i] : ""));
    }
    const auto schedule = MissionEventManager::Get_ScheduleObj(event.id);
    game::Show(m_lblDescBuff, !MissionEventManager::Get_EventBuff(schedule.get()).empty());
}

// With the next step at 500 points and 320 gathered, the label shows 180. When no step is left,
// the slot gets an empty reward and the label 0.
void EventWarPage::ShowNext() {
    const PointStep* const step = rewards->Next();
    next->m_slotReward->Show(step ? step->reward : ObjID());
    const std::int64_t lack = step ? step->points - User::ResourcePointContainer().GetAmount(Event().points) : 0;
    next->m_lblRemainPoint->text = Util::MakeAmountString(lack, {.fullset = true});
}
void EventWarPage::ShowRanking() {
    const RankingManager& rankings = Global::RankingManager();
    const std::vector<Ranker> rankers = RankersOf(m_ranking.kind);
    const int own = rankings.GetMyRankingInfo(m_ranking.kind);
    for (std::size_t i = 0; i < ranking->best.size(); ++i) {
        const RankerView& place = ranking->best[i];
        // Places without a ranker get an empty one, which clears whoever stood there before.
        place.Show(i < rankers.size() ? rankers[i] : Ranker());
        // The player's own rank can be known before the list of rankers is. Ranks 1 to 3 therefore
        // get a different text for an empty place.
        const bool isAmongBest = own > 0 && own <= 3;
        Util::TextTo(place.lblEmpty,
                     isAmongBest ? "MISSION_S_EVENT_MY_RANK_WAIT" : "MISSION_S_EVENT_MY_RANK_WAIT_DESC01");
    }
    // Ranks 1 to 999 are shown as numbers. At 0 or from 1000 on, the label names the points in
    // joinPoints instead.
    const bool isRanked = own > 0 && own < 1000;
    Util::TextTo(ranking->m_lblRankTitle,
                 isRanked ? "MISSION_S_EVENT_MY_RANK" : "MISSION_EVENT_MISSION_OUT_OF_RANKING");
    if (isRanked) {
        Util::TextFormatTo(ranking->m_lblRank, "MISSION_EVENT_MISSION_RANKING", own);
    } else {
        Util::TextFormatTo(ranking->m_lblRank, "MISSION_S_EVENT_RANK_DESC02",
                           Util::MakeAmountString(m_ranking.joinPoints, {.fullset = true}));
    }
}

}  // namespace game
