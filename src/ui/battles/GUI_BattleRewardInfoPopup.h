// Lists what a battle can bring, in up to three groups: the first time, each time, and by chance.
//     Open<GUI_BattleRewardInfoPopup>(
//         {{{{.rewards = first, .titleKey = "…"}, {.rewards = random, .hidesCount = true}}}});
#pragma once
#include <array>
#include <optional>

#include "core/ObjID.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BattleRewardInfoPopup final : public PopupDisplay {
public:
    static constexpr int kGroups = 3;
    struct Group {
        std::optional<std::vector<ObjID>> rewards = {};  // packages are unpacked; unset: the group stays as it was
        std::string titleKey = {};
        bool hidesCount = false;
    };
    struct PARAM {
        std::array<Group, kGroups> groups;
    };
    struct ItemData {
        ObjID reward;
        bool hidesCount = false;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        BoundGroup<ItemSlot> slot{"tf_Icon"};

    protected:
        void OnUpdatedBlock(const ItemData& row) override;
    };
    struct Shown {
        Bound<Label> lbl_Title{"lbl_Title"};
        Bound<UISheet> sheet{"sheet"};
    };
    BoundGroups<Shown> groups{"go_Group", kGroups};
    Bound<UIButtonEx> btn_Close{"btn_Close"}, btn_Close2{"btn_Close2"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
