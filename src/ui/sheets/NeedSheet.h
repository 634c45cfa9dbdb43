// What an upgrade takes, in rows that name each thing, tell how much of it the player has, and lead him to where he
// gets what he lacks. For amounts alone there is RequirementSheet.h.
//     NeedSheet needs{"m_sheetRequirements"};
//     needs.Bind(*this, [this] { return Param(m_param); });     // in OnBuilt: what the way back opens the window with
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
    ObjID id;                           // with how much in Value1, as the player has to pay it
    std::string name, amount;           // "Steel", "120/ 300"
    bool isPainted = false;             // they bring their own colours
    ObjID icon;                         // whose picture is shown
    std::optional<std::int64_t> level;  // on a plate before the name
    std::int64_t held = 0, needed = 0;
    bool met = false;
    bool passes = false;  // he may go on, since something else makes up for it
    bool isCost = false;
    bool isJudged = true;  // else it only tells what he has
    bool leads = true;     // a touch leads to where it is to be had, as long as he lacks it
    bool hasArrow = true;  // which tells so
    bool operator==(const Need&) const = default;
};

// A building, a research, a grade or a level of the hero, or how far his skills are enhanced for the step that he
// wants.
Need NeedOf(const ObjID& requirement, const HeroObj* hero = nullptr, const Util::HeroStep& step = {});
Need NeedOfCost(const ObjID& consumption, const BuffQuery& discount = {});  // a resource or an item
Need NeedOfAmount(const ObjID& consumption);  // the same without a name; only what he has turns red
// Of a hero's next grade, for which other pieces can make up for his own. `passes`: with them he has enough.
Need NeedOfPieces(const ObjID& consumption, const BuffQuery& discount, bool passes);
Need NeedOfCombinePieces(const ObjID& piece, const ObjID& replaced, bool passes);
Need HeldOf(const ObjID& content, const HeroObj* hero = nullptr);  // only what he has
std::string GradeText(const Util::HeroStep& step);                 // what a grade is called among them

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
    // `closed` are displays that close, too, when the player leaves for what he lacks.
    void Bind(GUIDisplay& window, std::function<Param()> wayBack, std::vector<std::string> closed = {});
    void Show(std::vector<Need> needs, NeedOrder order = NeedOrder::AsGiven);
    bool Met() const {
        return std::ranges::all_of(sheet->GetAllItemDatas<Need>(), [](const auto* need) { return need->passes; });
    }
    Bound<UISheet> sheet;
    // Of a popup above a window that has to come back first.
    std::function<MessageBox::WayBack()> windowBelow;
    bool tellsLack = false;  // of an item that is nowhere to be had
    ObjID wanted;            // whose whole price the bag then shows; without it only what he touched

private:
    bool IsAboveTechTree() const;
    void Lead(const Need& need) const;
    Ref<GUIDisplay> m_window;
    std::function<Param()> m_wayBack;
    std::vector<std::string> m_closed;
};

}  // namespace game
