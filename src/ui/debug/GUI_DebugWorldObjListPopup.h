// For developers: the objects of the field map that have a view in the world now.
#pragma once
#include "ui/debug/DebugListWindow.h"

namespace game {

class GUI_DebugWorldObjListPopup final : public DebugObjectList {
protected:
    bool IsListed(const FieldObjectData& object) const override;
    void Describe(ItemData& item) const override;
};

}  // namespace game
