// Gives a post of the guild to one of its members, or takes it from the member who holds it.
//     Open<GUI_GuildRoleAssignPopup>({.userID = member});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildRoleAssignPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t userID = 0;
    };
    struct ItemData {
        std::int64_t kind = 0;
        std::string name, buffs, icon;
        std::uint64_t holderID = 0;  // 0: nobody
        std::string holder;
        bool isMembers = false;  // the member in PARAM holds it
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        enum { kGive, kTake };
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Buff{"lbl_Buff"}, lbl_Holder{"lbl_Holder"};
        Bound<UIButtonEx> btn_Assign{"btn_Assign"}, btn_Discharge{"btn_Discharge"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lbl_Member{"lbl_Member"};
    Bound<UISheet> sheetRoles{"sheetRoles"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickRole(ItemData& item, int button);
    void Give(const ItemData& item);
    void Assign(std::int64_t kind);
    void Change(std::int64_t kind);
    void Discharge(std::int64_t kind);
    template <class Answer>
    void OnAnswer(const Answer&) {
        Close();
    }

    PARAM m_param;
};

}  // namespace game
