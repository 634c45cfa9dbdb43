// Leads a beginner through missions, one after the other, and shows what the last one brings.
#pragma once
#include "ui/events/EventMissionLine.h"
#include "ui/events/EventPage.h"

namespace game {

class EventGuidePage final : public EventPage {
public:
    Bound<Label> m_lblTitleType{"m_lblTitleType"}, m_lblTitle{"m_lblTitle"};
    Bound<Sprite> m_sprImage{"m_sprImage"};
    Bound<Button> m_btnNotice{"m_btnNotice"};
    Bound<UISheet> sheetMission{"sheetMission"};
    BoundGroup<EventMissionLine> last{"last"};

    void Bind(GUIDisplay& window) override;
    const SceneObject* PlaceOfReward(std::int64_t mission) const override;

protected:
    void Draw(bool isChosen) override;

private:
    ListedMission m_last;
};

}  // namespace game
