/*
 * Shows a message box whose list is filled from the ListIDs of its OPTION. ShowMessage lets the
 * base class draw the message first, then hands the contents to the sheet, whose blocks draw icon,
 * name and amount. The amount is read from the content's own ObjID.
 */
#include "ui/messages/GUI_ListMsgPopup.h"

#include "core/content/Conversions.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "engine/Named.h"

namespace game {

void GUI_ListMsgPopup::ShowMessage() {
    MessageBoxDisplay::ShowMessage();
    const auto* option = StyleParameter<OPTION>();
    // Without an option the sheet gets an empty list, so rows set earlier don't stay.
    sheetComsumptions->SetItems<Block>(option ? option->ListIDs : std::vector<ObjID>());
    sheetComsumptions->SelectItemAt(0);
    sheetComsumptions->SetViewPositionToItemAt(0);
}

// The four resources that the base produces have the same names as elsewhere in the base.
static std::string NameOf(const ObjID& content) {
    // The KIND is read as an EnumResourcePoint only for resources, since in other categories the
    // same number would mean something else. NoneCategory leads to the content's own name.
    const EnumCategory resource = content.Category() == EnumCategory::Resource
                                      ? Util::ConvertToCategory(static_cast<EnumResourcePoint>(content.KIND()))
                                      : EnumCategory::NoneCategory;
    return resource == EnumCategory::NoneCategory ? Util::GetNameFrom(content) : Util::GetNameFrom(resource);
}
void GUI_ListMsgPopup::Block::OnUpdatedBlock(const ObjID& content) {
    Util::SetIcon(sprIcon, content);
    lblName->text = NameOf(content);
    lblText->text = Util::MakeAmountString(ObjIDAnalyzer::GetPropertyValue(content), {.fullset = true});
}

static const Named<GUI_ListMsgPopup> s_named;

}  // namespace game
