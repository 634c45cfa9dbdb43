/*
 * Remembers the id of one field object and prints what the client holds about it: its data first,
 * then what the world's view objects say. A touch on the map, CLEAR, REFRESH and the answer to a
 * detail request all end in Select, which stores the id and reads everything anew. The text is
 * therefore a snapshot and does not follow later changes.
 */
#include "ui/debug/GUI_DebugFieldObjectPopup.h"

#include "core/text/Format.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/debug/FieldTexts.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"

namespace game {

void GUI_DebugFieldObjectPopup::OnBuilt() {
    using Me = GUI_DebugFieldObjectPopup;
    BindControlEvent(btnClose, [this] { Close(); });
    BindSheetEvent(sheetFunctions, eSheetEvent::ItemClicked, &Me::OnClickCommand);
    ReceiveGameEvent(&Me::OnFieldObject);
    tabs.Bind(this, &Me::OnTab);
    tabs.Tab(INFO)->SetTitleText("오브젝트\n정보");
    tabs.Tab(COMMAND)->SetTitleText("오브젝트\n커맨드");
    tabs.Tab(INVADER)->SetTitleText("군단침공");
    sheetFunctions->SetItems<Block>(
        {{CommandType::CLEAR, "CLEAR"}, {CommandType::REFRESH, "REFRESH"}, {CommandType::REQ_DETAIL, "REQ_DETAIL"}});
}
void GUI_DebugFieldObjectPopup::OnOpened(const Param&) {
    tabs.Select(INFO);
    m_selected = {};
    // The empty text is passed directly, so the page starts blank without a lookup of the empty
    // id.
    ShowObject("");
}
void GUI_DebugFieldObjectPopup::OnRefreshed(const Param&, bool opening) {
    // While the window opens, this would replace the blank page with a lookup.
    if (!opening) Select(m_selected);
}

void GUI_DebugFieldObjectPopup::OnFieldObject(const UI_CLICK_FIELDOBJECT& touched) {
    if (tabs.Selected() == INFO) Select(touched.fieldObjectID);
}
void GUI_DebugFieldObjectPopup::OnClickCommand(ItemData& item) {
    if (item.command == CommandType::REQ_DETAIL) {
        // OnDetail selects whatever m_selected holds when the answer comes, so an object chosen in
        // the meantime stays selected.
        Field::FieldObjectContainer().CallFieldObjectDetail(m_selected, {this, &GUI_DebugFieldObjectPopup::OnDetail});
    } else {
        Select(item.command == CommandType::CLEAR ? ObjID() : m_selected);
    }
}

static std::string AllAbout(const ObjID& id) {
    const auto object = Field::FieldObjectContainer().GetData(id);
    if (!object) return "NULL";
    std::string text = MakeDebugText(*object) + "===WOF.Dict Data===\n";
    const WOViewField* const view = WFieldObjContainer::FindFieldObject(id);
    if (view) {
        const Vec3 at = view->object().position();
        text += *Format("POS : ({0},{1})\n", at.x, at.z);
    }
    text += "\n===WOF.LookUp Data===\n";
    // This second lookup goes by cell. The position appears only if it finds the same view as the
    // lookup by id, so a missing line means that there is no view or that the two disagree.
    if (view && WFieldObjContainer::FindFieldObject(object->Cell()) == view) {
        text += *Format("POS : ({0:F1}, {1:F1})\n", object->PosX, object->PosY);
    }
    return text + '\n';
}
void GUI_DebugFieldObjectPopup::Select(const ObjID& object) {
    m_selected = object;
    ShowObject(AllAbout(object));
}
void GUI_DebugFieldObjectPopup::ShowObject(const std::string& text) {
    labelID->text =
        *Format("OID : {0} {1} / DBID : {2}", m_selected.Category(), m_selected.KIND(), m_selected.DatabaseID());
    labelDebug->text = text;
    svDebug->resetPosition();
}

static const Named<GUI_DebugFieldObjectPopup> s_named;

}  // namespace game
