// Lists the conditions for moving to another server, each with a link to where it can be settled, and the price.
//     Open<GUI_ServerRequirementsInfoPopup>({.serverID = server, .cost = cost});
#pragma once
#include "model/player/TransServerProperty.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ServerRequirementsInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t serverID = 0;
        std::optional<TransServerProperty> cost = {};  // none: the move costs one item
        bool isBack = false;  // opened by the back button: the globe and the server's popup reopen below
    };
    struct ItemData {
        std::int64_t kind = 0;
        std::string text;
        bool isMet = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        Bound<Label> lbl_Contents{"lbl_Contents"};
        Bound<Sprite> spr_State{"spr_State"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_Condition{"sheet_Condition"};
    Bound<SceneObject> tr_Tooltip{"tr_Tooltip"};
    Bound<Label> lbl_ItemCondition{"lbl_ItemCondition"};
    Bound<UIButtonEx> btn_Help{"btn_Help"}, btn_Move{"btn_Move"};

    int DisplayLayerDepth() const override { return 2; }  // above the server's popup, whichever opened first

protected:
    void OnBuilt() override;

private:
    struct Condition;
    static const Condition kConditions[];
    static bool AreMet();

    void Begin();
    TransServerProperty Cost() const { return m_param.cost.value_or(TransServerProperty{.Base = 1}); }
    void ShowAll();
    void OnClickCondition(const ItemData& row);
    void OnClick_Move();
    void OnClick_Help();
    void Move();
    void KeepWayBack() const;
    void CloseAll();
    // Each opens the place where a condition can be settled; false when that isn't possible now.
    bool GoToGuild();
    bool GoToMail();
    bool GoToSquad();
    bool GoToField();
    bool GoToChronicle();
    PARAM m_param;
};

}  // namespace game
