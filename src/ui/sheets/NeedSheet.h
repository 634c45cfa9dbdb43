// Lists what an upgrade takes. Each row names a thing, tells how much of it the player has, and leads him to where he
// can get what is lacking.
//     NeedSheet needs{"m_sheetRequirements"};
//     needs.Bind(*this, [this] { return Param(m_param); });     // in OnBuilt: how the way back reopens the window
//     std::vector<Need> rows;
//     for (const ObjID& id : grade->Requirements) rows.push_back(NeedOf(id, hero));
//     for (const ObjID& id : grade->Consumptions) rows.push_back(NeedOfCost(id, {.target = …, .effect = …}));
//     needs.Show(rows, NeedOrder::EquipmentLevelUp);
//     SetUsable(btn_Upgrade, needs.Met());
#pragma once
#include "model/buffs/CUserBuffManager.h"
#include "model/heroes/HeroContainer.h"
#include "ui/messages/MessageBox.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct Need {
    ObjID id;                           // Value1 of a cost is the amount after discounts
    std::string name, amount;           // "Steel", "120/ 300"
    bool isPainted = false;             // name and amount contain their own colours
    ObjID icon;                         // the content whose picture is shown
    std::optional<std::int64_t> level;  // shown on a plate before the name
    std::int64_t held = 0, needed = 0;
    bool met = false;
    bool passes = false;  // met, or something else makes up for it
    bool isCost = false;
    bool isJudged = true;  // false: the row only tells what the player has
    bool leads = true;     // while it is lacking, a touch leads to where it can be had
    bool hasArrow = true;  // an arrow marks a row that leads somewhere
    bool operator==(const Need&) const = default;
};

// For a required building, research, hero grade or hero level, or for the skill levels that the hero's next grade
// `step` requires.
Need NeedOf(const ObjID& requirement, const HeroObj* hero = nullptr, const Util::HeroStep& step = {});
Need NeedOfCost(const ObjID& consumption, const BuffQuery& discount = {});  // a resource or an item
Need NeedOfAmount(const ObjID& consumption);  // without a name; only the held amount turns red
// Pieces for a hero's next grade, or others that replace missing ones. `passes`: together they are enough.
Need NeedOfPieces(const ObjID& consumption, const BuffQuery& discount, bool passes);
Need NeedOfCombinePieces(const ObjID& piece, const ObjID& replaced, bool passes);
Need HeldOf(const ObjID& content, const HeroObj* hero = nullptr);  // only how much the player has
std::string GradeText(const Util::HeroStep& step);                 // the text that names a grade in the rows

enum class NeedOrder { AsGiven, GradeUp, EquipmentLevelUp, MetLast };
void Sort(std::vector<Need>& needs, NeedOrder order);

class NeedBlock : public UISheetBlock<Need> {
public:
    Bound<Sprite> sprIcon{"sprIcon"}, sprCheck{"sprCheck"}, sprGoto{"sprGoto"};
    Bound<Label> lblName{"lblName"}, lblValue{"lblValue"}, lblNameWithLevelUI{"lblNameWithLevelUI"};
    Bound<Button> btnRequirement{"btnRequirement"};
    Bound<SceneObject> goLevelUI{"goLevelUI"};
    Bound<Label> lblLevelUI{"goLevelUI/lblLevelUI"};
    Bound<Sprite> sprLevelUIBG{"goLevelUI/sprLevelUIBG"};

protected:
    void OnInitialized() override { NotifyOnClick(btnRequirement); }
    void OnUpdatedBlock(const Need& need) override;
};

class NeedSheet {
public:
    explicit NeedSheet(const char* name) : sheet(name) {}
    // `closed`: other displays that close when the player leaves to get what is lacking.
    void Bind(GUIDisplay& window, std::function<Param()> wayBack, std::vector<std::string> closed = {});
    void Show(std::vector<Need> needs, NeedOrder order = NeedOrder::AsGiven);
    bool Met() const {
        return std::ranges::all_of(sheet->GetAllItemDatas<Need>(), [](const auto* need) { return need->passes; });
    }
    Bound<UISheet> sheet;
    // For a popup above a window: that window, to which the way back leads first.
    std::function<MessageBox::WayBack()> windowBelow;
    bool tellsLack = false;  // a touch on an item that can't be had anywhere shows a message
    // What the player wants to pay for: the bag then shows its whole price. Empty: only the resource that was touched.
    ObjID wanted;

private:
    bool IsAboveTechTree() const;
    void Lead(const Need& need) const;
    Ref<GUIDisplay> m_window;
    std::function<Param()> m_wayBack;
    std::vector<std::string> m_closed;
};

}  // namespace game
