/*
 * Turns a typed command into a predicate with a caption and keeps both as one option, which
 * IsListed applies to an object. A complete command replaces the option and refills the list; any
 * other input leaves both as they were. A change of tab drops the filter.
 */
#include "ui/debug/GUI_DebugFieldObjListPopup.h"

#include <optional>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/debug/FieldTexts.h"

namespace game {

void GUI_DebugFieldObjListPopup::OnBuilt() {
    DebugObjectList::OnBuilt();
    BindControlEvent(btnCommand, &GUI_DebugFieldObjListPopup::OnClickCommand);
}
void GUI_DebugFieldObjListPopup::OnLoop() {
    lblDataCount->text = *Format("DataCount : {0}", Field::FieldObjectContainer().Count());
}
void GUI_DebugFieldObjListPopup::OnTab(int tab) {
    // The filter goes first, so that the base class handles the new tab without it.
    SetFindOption({});
    DebugObjectList::OnTab(tab);
}

bool GUI_DebugFieldObjListPopup::IsListed(const FieldObjectData& object) const {
    // Calling an empty std::function would throw, so it is tested first and lets the object pass.
    return !m_find.finds || m_find.finds(object);
}
void GUI_DebugFieldObjListPopup::Describe(ItemData& item) const {
    const auto object = Field::FieldObjectContainer().GetData(item.DebugID);
    // The object may be gone by now; the item then keeps the text and priority it came with.
    if (!object) return;
    item.Summary = MakeDebugText(*object);
    item.SortPriority = item.DebugID.DatabaseID();
}

// Returns nothing unless the command is complete.
static std::optional<GUI_DebugFieldObjListPopup::FindOption> ParseCommand(std::string_view command) {
    using Object = FieldObjectData;
    const auto parts = Split(command, ' ');
    // The count includes the keyword itself: "/findpos 10 20" has three parts.
    const auto is = [&](std::string_view keyword, std::size_t count) {
        return command.find(keyword) != command.npos && parts.size() == count;
    };
    if (is("/findcontentid", 3)) {
        const auto category = ParseNumber<std::uint64_t>(parts[1]), kind = ParseNumber<std::uint64_t>(parts[2]);
        if (!category || !kind) return {};
        // Both numbers go into one id, so a single comparison covers category and kind.
        const std::uint64_t id = ObjID::MakeContentID(*category, *kind);
        return {
            {*Format("ContentID : {0}", id), [=](const Object& object) { return object.MyObjID.ContentID() == id; }}};
    }
    if (is("/finddatabaseid", 2)) {
        const auto id = ParseNumber<std::uint64_t>(parts[1]);
        if (!id) return {};
        return {{*Format("DatabaseID : {0}", *id),
                 [=](const Object& object) { return object.MyObjID.DatabaseID() == *id; }}};
    }
    if (is("/findpos", 3)) {
        const auto x = ParseNumber<std::int32_t>(parts[1]), y = ParseNumber<std::int32_t>(parts[2]);
        if (!x || !y) return {};
        return {{*Format("POS : ({0}, {1})", *x, *y),
                 [=](const Object& object) { return object.PosX == *x && object.PosY == *y; }}};
    }
    if (is("/findname", 2)) {
        // The filter outlives this call while the command is only a view, so the lambda needs its
        // own string.
        const std::string name(parts[1]);
        return {{"Name : " + name, [=](const Object& object) {
                     return !object.Name.empty() && object.Name.find(name) != std::string::npos;
                 }}};
    }
    // A default option is a value and clears the filter, whereas the empty result below means that
    // nothing was understood.
    if (command.find("/clearfindoption") != command.npos) return GUI_DebugFieldObjListPopup::FindOption();
    return {};
}
void GUI_DebugFieldObjListPopup::OnClickCommand() {
    auto option = ParseCommand(*inputCommand->value);
    if (!option) return;
    SetFindOption(std::move(*option));
    Fill();
}
void GUI_DebugFieldObjListPopup::SetFindOption(FindOption option) {
    m_find = std::move(option);
    lblFindOption->text = "Find Option : " + m_find.text;
}

static const Named<GUI_DebugFieldObjListPopup> s_named;

}  // namespace game
