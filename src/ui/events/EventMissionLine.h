// Shows a mission of an event, with a button that leads to where it is done or, afterwards, takes its reward. Lists use
// EventMissionLine::Block.
#pragma once
#include "model/missions/ListedMission.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct EventMissionLine {
    Bound<Label> m_lblMissionName{"m_lblMissionName"};
    BoundGroup<ItemSlot> reward{"reward"};
    Bound<Button> m_btnGotoMission{"m_btnGotoMission"}, m_btnAquire{"m_btnAquire"};
    Bound<SceneObject> m_goComplete{"m_goComplete"}, m_goLabel{"m_goLabel"};
    Bound<SceneObject> line{"line"};  // leads to the next mission

    void Show(const ListedMission& mission) const;

    class Block;
};

class EventMissionLine::Block final : public UISheetBlock<ListedMission> {
public:
    BoundGroup<EventMissionLine> mission{"mission"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ListedMission& shown) override { mission->Show(shown); }
};

}  // namespace game
