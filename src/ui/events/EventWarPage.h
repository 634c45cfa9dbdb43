// The page of an event in which players gather points: the rewards for them, and the players with the most points.
// Without a ranking it shows the next reward instead.
#pragma once
#include "ui/events/EventPage.h"
#include "ui/events/EventRewardStrip.h"
#include "ui/player/RankerView.h"

namespace game {

// Draw fills the page from the event and the rankings at hand, and the base class drives it
// through the overridden methods.
class EventWarPage final : public EventPage {
public:
    // Shown when the event has no ranking, and filled by ShowNext.
    struct NextReward {
        BoundGroup<ItemSlot> m_slotReward{"m_slotReward"};
        Bound<Label> m_lblRemainPoint{"m_lblRemainPoint"};
    };
    // Takes the place of NextReward when the event has a ranking. The three places are always
    // filled, if need be with empty rankers.
    struct Ranking {
        BoundGroups<RankerView> best{"best", 3};
        Bound<Label> m_lblRankTitle{"m_lblRankTitle"}, m_lblRank{"m_lblRank"};
        Bound<Button> m_btnRanking{"m_btnRanking"};
    };

    Bound<Sprite> m_sprInfo{"m_sprInfo"};
    Bound<TextureWidget> m_texInfo{"m_texInfo"};
    Bound<Label> m_lblTitleType{"m_lblTitleType"}, m_lblTitleDesc{"m_lblTitleDesc"}, m_lblTime{"m_lblTime"};
    // Has to be as long as m_sprDesc, because ShowTexts walks both with one index.
    BoundList<Label> m_lblDesc{"m_lblDesc", 2};
    BoundList<Sprite> m_sprDesc{"m_sprDesc", 2};
    Bound<SceneObject> m_lblDescBuff{"m_lblDescBuff"};
    Bound<Button> m_btnNotice{"m_btnNotice"}, m_btnMove{"m_btnMove"}, m_btnSeasonRanking{"m_btnSeasonRanking"};
    Bound<Label> m_lblSeasonRanking{"m_btnSeasonRanking/m_lblSeasonRanking"};
    Bound<EventRewardStrip> rewards{"rewards"};
    BoundGroup<NextReward> next{"next"};
    BoundGroup<Ranking> ranking{"ranking"};

    void Bind(GUIDisplay& window) override;
    void Hide() override;
    void Tick() override { ShowTimeLeft(m_lblTime); }
    void OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) override { rewards->LetFly(granted); }

protected:
    void Draw(bool isChosen) override;

private:
    void ShowTexts();
    void ShowNext();
    void ShowRanking();
    void AskForRankings() const;
    // Repeats only the requests and leaves the texts and the reward steps alone.
    void AskAgain() override { AskForRankings(); }
    // Decides both whether the season button shows and whether the season's rankings are
    // requested.
    bool IsOfSeason() const { return Event().points == EnumResourcePoint::MissionEventPoint_ServerLife; }

    // Renewed at the start of each Draw; a kind of 0 or less means no ranking.
    EventRanking m_ranking;
};

}  // namespace game
