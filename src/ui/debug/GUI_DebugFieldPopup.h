// For developers: the marches that the client knows, the heroes that the player last sent against each target, and the
// field map's global objects, which stay known when they are out of sight.
#pragma once
#include "ui/debug/DebugListWindow.h"

namespace game {
struct DATA_BASE_INFO_FIELDTASK;

class GUI_DebugFieldPopup final : public DebugListWindow {
public:
    enum Category { FieldTask, SquadSave, GlobalFieldObject };  // the tabs
    GUI_DebugFieldPopup();

protected:
    std::vector<ObjID> IDs() const override;
    void Describe(ItemData& item) const override;
    std::string Detail(const ItemData& item, int button) const override;
    void OnBuilt() override;

private:
    void OnFieldTasksChanged(const DATA_BASE_INFO_FIELDTASK& changed);
};

}  // namespace game
