/*
 * Supplies a tabbed list from three stores: IDs collects the ids for the open tab, Describe gives
 * a row its text and sort priority, and Detail picks the longer text. Rows carry ids rather than
 * the data, so Describe looks the data up again and must cope with its absence. When field tasks
 * change, the rows are refreshed in place if they still fit, otherwise the list is filled again.
 */
#include "ui/debug/GUI_DebugFieldPopup.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/troops/DepartureMemory.h"
#include "ui/debug/FieldTexts.h"

namespace game {

// The names stand in the order of the Category enum, because the index of the selected tab is
// compared with its values.
GUI_DebugFieldPopup::GUI_DebugFieldPopup() : DebugListWindow({"FieldTask", "SquadSave", "GlobalFieldObject"}) {}

void GUI_DebugFieldPopup::OnBuilt() {
    DebugListWindow::OnBuilt();
    ReceiveGameEvent(&GUI_DebugFieldPopup::OnFieldTasksChanged);
}

std::vector<ObjID> GUI_DebugFieldPopup::IDs() const {
    std::vector<ObjID> ids;
    if (tabs.Selected() == FieldTask) {
        for (const auto& [id, march] : Field::FieldTaskContainer().Repository()) ids.push_back(id);
    } else if (tabs.Selected() == SquadSave) {
        ids = SquadAutoRegist::Targets();
    } else {
        for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) {
            if (FieldObjectContainer::IsGlobal(*object)) ids.push_back(id);
        }
    }
    return ids;
}

// Only laboratory floors and monsters get a name. Another category, or a kind without a table row,
// gives an empty string, and SquadText then prints just category and kind.
static std::string TargetName(const ObjID& target) {
    const auto kind = static_cast<std::int64_t>(target.KIND());
    if (target.Category() == EnumCategory::ForgottenLab) {
        using Laboratory = COMMON_FORGOTTENLABORATORY_INFO;
        const auto* const stage = Laboratory::Instance().GetTABLE(kind);
        return stage ? Util::TextFormat(Laboratory::FLOOR_FORMAT_TEXT_KEY, stage->FloorNum) : "";
    }
    const auto* const monster =
        target.Category() == EnumCategory::Monster ? COMMON_MONSTER_INFO::Instance().GetTABLE(kind) : nullptr;
    return monster ? *Format("{0} {1}", Util::Text(monster->Name), monster->Level) : "";
}
static std::string SquadText(const ObjID& target) {
    const auto heroes = SquadAutoRegist::Get(target.Category(), target.KIND());
    if (heroes.empty()) return *Format("NO DATA : {0} {1}", target.Category(), target.KIND());
    const std::string name = TargetName(target);
    std::string text = (name.empty() ? "" : name + " : ") + *Format("{0} {1}\n", target.Category(), target.KIND());
    for (const std::int32_t kind : heroes) {
        // Kinds of 0 or less never reach the table, and a kind without a default row is left out,
        // so fewer heroes may be listed than were saved.
        const auto* const hero = kind > 0 ? COMMON_HERO_INFO::Instance().GetDEFAULT(kind) : nullptr;
        if (hero) text += *Format("{0} : {1}\n", Util::Text(hero->Name), hero->KIND);
    }
    return text;
}
void GUI_DebugFieldPopup::Describe(ItemData& item) const {
    const ObjID& id = item.DebugID;
    // The row's own tab decides which store is asked, not the tab that is open now.
    if (item.tab == FieldTask) {
        item.Summary = MakeFieldTaskDebug_Summary(id);
        const auto march = Field::FieldTaskContainer().GetData(id);
        if (march) item.SortPriority = static_cast<std::uint64_t>(march->BeginTime);
    } else if (item.tab == SquadSave) {
        item.Summary = SquadText(id);
        item.SortPriority = ~id.ContentID();  // the lowest id comes first
    } else if (const auto object = Field::FieldObjectContainer().GetGlobalObjectData(id)) {
        item.Summary = MakeDebugText(*object);
        item.SortPriority = static_cast<std::uint64_t>(id.Category());
    }
}
std::string GUI_DebugFieldPopup::Detail(const ItemData& item, int button) const {
    if (item.tab != FieldTask) return item.Summary;
    if (button == 1) return MakeFieldTaskDebug_Detail_Default(item.DebugID);
    return button == 2 ? MakeFieldTaskDebug_Detail_Rally(item.DebugID)
                       : MakeFieldTaskDebug_Detail_UserInfo(item.DebugID);
}

void GUI_DebugFieldPopup::OnFieldTasksChanged(const DATA_BASE_INFO_FIELDTASK& changed) {
    if (tabs.Selected() != FieldTask) return;
    // The rows still fit if each change has its flag unset and its id already has a row. One march
    // without a row gives a negative index and leads to a full refill. An empty set of changes
    // counts as fitting.
    const bool sameRows = std::ranges::all_of(changed.dicChanged, [this](const auto& change) {
        const auto isIt = [&](const ItemData& item) { return item.DebugID == change.first; };
        return !change.second && sheetDebug->FindItemIndexByData<ItemData>(isIt) >= 0;
    });
    if (sameRows) return RefreshRows();
    Fill();
    ShowDetail();
}

static const Named<GUI_DebugFieldPopup> s_named;

}  // namespace game
