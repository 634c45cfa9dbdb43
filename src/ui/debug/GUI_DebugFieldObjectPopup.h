// For developers: shows all about the object of the field map that was touched last. The layout also has pages for
// commands to the object and for a guild's invasions, but nothing fills them yet.
#pragma once
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "engine/ScrollView.h"
#include "ui/controls/Controls.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct FieldObjectData;
struct UI_CLICK_FIELDOBJECT;

class GUI_DebugFieldObjectPopup final : public DebugWindow {
public:
    enum Page { INFO, COMMAND, INVADER };
    enum class CommandType { CLEAR, REFRESH, REQ_DETAIL };
    struct ItemData {
        CommandType command;
        std::string text;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblText{"lblText"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override { lblText->text = item.text; }
    };

    Tabs tabs{"btn_Tab", "go_Page", 3};
    Bound<Button> btnClose{"btnClose"};
    Bound<UISheet> sheetFunctions{"go_Page0/sheetFunctions"};
    Bound<Label> labelID{"go_Page0/labelID"};
    Bound<ScrollView> svDebug{"go_Page0/svDebug"};
    Bound<Label> labelDebug{"go_Page0/svDebug/labelDebug"};
    Bound<UISheet> sheetHeroList{"go_Page1/sheetHeroList"};
    Bound<UISheet> sheetOption{"go_Page2/sheetOption"}, sheetInput{"go_Page2/sheetInput"};
    Bound<Button> btnOptionRefresh{"go_Page2/btnOptionRefresh"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void OnTab(int) {}
    void OnFieldObject(const UI_CLICK_FIELDOBJECT& touched);
    void OnClickCommand(ItemData& item);
    void OnDetail(const Ptr<const FieldObjectData>&) { Select(m_selected); }
    void Select(const ObjID& object);
    void ShowObject(const std::string& text);
    ObjID m_selected;
};

}  // namespace game
