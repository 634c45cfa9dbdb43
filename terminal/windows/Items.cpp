#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/heroes/CustomizingContainer.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/items/GUI_EquipChangePopup.h"
#include "ui/items/GUI_EquipmentLaboratoryWindow.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/slots/TileContent.h"

namespace game {

// It fills up points, and has nothing for who lacks supplies.
static void TellLack(const GUI_VigorLackPopup& lack, SeenPart& part) {
    for (const auto& bar : lack._UIs) {
        if (bar.spr_Type->object().active()) return;
    }
    part.title = Said("You can't pay for this");
    part.texts = {Said("At home \"More oil\" and the like bring you what you lack.")};
}

// The way to the best quality is drawn to its end.
static void TellBest(const EquipmentCard& piece, SeenPart& part) {
    const std::string next = OneLine(piece.m_lblTierNext->text);
    const auto way =
        std::ranges::find(part.texts, *Format(Said("An upgrade leads from {0}"), OneLine(piece.m_lblTierCurr->text)));
    if (next != OneLine(piece.m_lblTitleTier->shownText()) || way == part.texts.end()) return;
    *way = Said("(the best quality of all)");
    std::erase(part.texts, *Format(Said("to {0}"), next));
    const std::string improve = Said("Improve");  // greyed in one window, but not in the bag
    std::erase(part.grey, improve);
    std::erase_if(part.things, [&](const Thing& thing) { return thing.name == improve; });
}

// Which one is which, their places tell.
static void TellApart(const GUI_EquipChangePopup& swap, SeenPart& part) {
    const auto nameOf = [](const EquipmentCard& piece) {
        return " " + OneLine(piece.m_lblTitle->shownText()) + ", " + OneLine(piece.m_lblTitleTier->shownText());
    };
    const auto linesOf = [](const EquipmentCard& piece) {
        return piece.m_SheetOption->ItemCount() + piece.m_SheetSetOption->ItemCount();
    };
    const int ofWorn = linesOf(*swap.worn);
    part.texts = {Said("You wear:") + nameOf(*swap.worn), Said("You may wear instead:") + nameOf(*swap.chosen)};
    if (ofWorn + linesOf(*swap.chosen) != std::ssize(part.rows)) return;  // some are scrolled away
    part.rows.insert(part.rows.begin() + ofWorn, {.text = part.texts.back()});
    part.rows.insert(part.rows.begin(), {.text = part.texts.front()});
    part.texts.clear();
}

// How likely each quality is stands below its name.
static void PairChances(SeenPart& part) {
    const auto isChance = [](const std::string& text) { return text.ends_with('%'); };
    const auto first = std::ranges::find_if(part.texts, isChance),
               last = std::find_if_not(first, part.texts.end(), isChance);
    if (first - part.texts.begin() < last - first) return;
    std::transform(first - (last - first), first, first, first - (last - first),
                   [](const std::string& name, const std::string& chance) { return name + " " + chance; });
    part.texts.erase(first, last);
}

// It counts also where he can't choose how many.
static void NameCount(const GUI_InventoryWindow& bag, SeenPart& part) {
    const std::string numbers = TextOf(*bag.item->lbl_packageCountInfo), count = Said("Chosen:") + " " + numbers;
    const auto told = std::ranges::find(part.texts, count);
    const std::string most = Util::WholeAmount(bag.count.Most());
    if (bag.obj_packageSlide->active()) {
        const bool isLess = told != part.texts.end() && !count.ends_with("/" + most);  // than he has
        if (isLess) *told += " (" + *Format(Said("at most {0} at a time"), most) + ")";
        return;
    }
    if (told == part.texts.end()) return;
    if (count.find(" / ") != count.npos) {  // of a recipe
        *told = *Format(Said("It takes, and you have: {0}"), numbers);
    } else {
        part.texts.erase(told);
    }
    std::erase_if(part.things,
                  [](const Thing& thing) { return thing.object && thing.object->name == "btn_lableDesc"; });
}

// A look that he has would begin anew. Of all else the client says so itself.
static void WarnOfWaste(const GUI_InventoryWindow& bag, SeenPart& part) {
    for (const auto* const tile : bag.item.object().getAll<TileContent>()) {
        const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(tile->id.KIND()));
        if (!row || row->Type != EnumItemType::CUSTOMIZING || row->Properties.empty()) continue;
        const auto look = static_cast<std::int64_t>(row->Properties.front().KIND());
        const auto own = User::CustomizingContainer().FindCustomizing(look);
        if (own && (own->EndTime == 0 || !RealTimer::IsPastTime(own->EndTime)))
            Warn(part, *bag.btn_Use, Said("You have this look already."));
    }
}

// A picture on its first button tells what that costs.
static void TellCost(const GUI_StandardMsgbox& question, SeenPart& part) {
    const auto& first = question.btnResults[0];
    const auto answer = std::ranges::find(part.things, &first.button->object(), &Thing::object);
    const auto* const cost = question.Message().customStyleParameter.As<GUI_StandardMsgbox::OPTION_ITEMCOUNTBUTTON>();
    if (!cost || answer == part.things.end()) return;
    const bool isGold = cost->ItemSprID == "SPR_REQUIERMENT_GOLD";
    answer->name = OneLine(first.lblTitle->text) + " " +
                   *Format(Said(isGold ? "for {0} gold" : "for {0} from your bag"), OneLine(first.lblCount->text));
}

extern const std::vector<WindowTeller> kItemsWindows = {
    Reads<GUI_VigorLackPopup>(&TellLack),
    Reads<GUI_EquipChangePopup>(&TellApart),
    Reads<GUI_StandardMsgbox>(&TellCost),
    Reads<GUI_EquipmentLaboratoryWindow>(
        [](const GUI_EquipmentLaboratoryWindow&, SeenPart& part) { PairChances(part); }),
    Reads<GUI_InventoryWindow>(&NameCount),
    Reads<GUI_InventoryWindow>(&WarnOfWaste),
    Reads<GUI_InventoryWindow>([](const GUI_InventoryWindow& bag, SeenPart& part) { TellBest(*bag.equipment, part); }),
    Reads<GUI_EquipmentProductionInfo>(
        [](const GUI_EquipmentProductionInfo& piece, SeenPart& part) { TellBest(*piece.card, part); })};

}  // namespace game
