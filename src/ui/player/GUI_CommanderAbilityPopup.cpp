/*
 * Builds one flat list: a header for each section and, right below the header of the open one, its
 * buffs with values computed on the spot from the player's current buffs. A click on a header
 * changes only m_open and then has ShowAll make the whole list again, so no row is ever updated in
 * place. CommanderBuffOf turns a table row into name and value and gets SumOf passed in as its way
 * to look up amounts.
 */
#include "ui/player/GUI_CommanderAbilityPopup.h"

#include "data/rows/CBuffHelper.h"
#include "data/rows/IQDT.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Requirements.h"
#include "ui/player/CommanderBuff.h"

namespace game {

using Lines = CLIENT_CDR_BUFF_INFO;

// The sections: the commander, resources, heroes, the army, battles. The kinds of a section's rows lie between its
// number and the next one.
static constexpr std::int64_t kSections[] = {1000, 2000, 3000, 4000, 6000, 7000};

void GUI_CommanderAbilityPopup::OnBuilt() {
    Draws(&GUI_CommanderAbilityPopup::ShowAll);
    BindSheetEvent(m_sheetBuff, eSheetEvent::ItemClicked, &GUI_CommanderAbilityPopup::OnClickSection);
}
void GUI_CommanderAbilityPopup::OnClickSection(const Section& section) {
    // A click on the open section closes it: 0 matches no entry of kSections, so ShowAll then
    // lists headers only.
    m_open = section.isOpen ? 0 : section.kind;
    ShowAll();
}

// Some rows are about a single buff.
static BuffValue SumOf(const Lines::tagTABLE& row, const BuffQuery& query) {
    if (row.TargetBuffKIND == 0) return BuffContents::GetBuffValue(query);
    BuffValue sum;
    for (const IQDTBuff* const buff : User::CUserBuffManager().GetBuffs(query)) {
        const bool counts = buff->GetKIND() == row.TargetBuffKIND &&
                            Util::VerifyRequirementsBuff(buff->GetTargetRequirement(), query.condition);
        // The running sum goes in and is replaced by the result, so each buff that counts builds
        // on those before it.
        if (counts) sum = CBuffHelper::GetBuffValue(buff->GetProperties(), query.effect, sum);
    }
    return sum;
}
static CommanderBuff BuffOf(const Lines::tagTABLE& row) {
    return CommanderBuffOf(row, [&row](const BuffQuery& query) { return SumOf(row, query); });
}
void GUI_CommanderAbilityPopup::ShowAll() {
    int place = 0;
    std::vector<std::variant<Section, Buff>> rows;
    // The last number only ends the range of the one before it and gets no header. Section 4000,
    // for example, takes the kinds 4001 to 5999.
    for (std::size_t i = 0; i + 1 < std::size(kSections); ++i) {
        const std::int64_t kind = kSections[i], next = kSections[i + 1];
        const auto* const title = Lines::Instance().GetTABLE(kind);
        // The header's index equals the number of rows so far: with 3000 open, two closed headers
        // precede it and place is 2. With nothing open, the list goes to its top.
        if (kind == m_open) place = static_cast<int>(rows.size());
        rows.emplace_back(Section{kind, title ? BuffOf(*title).name : "", kind == m_open});
        if (kind != m_open) continue;
        for (const auto& row : Lines::Instance().GetTABLE()) {
            // A negative ShownFlag hides the row, 0 shows it in any case, and a positive one shows
            // it only if the player has such a buff.
            if (row.Kind <= kind || row.Kind >= next || row.ShownFlag < 0) continue;
            const CommanderBuff buff = BuffOf(row);
            if (row.ShownFlag == 0 || buff.hasAny) rows.emplace_back(Buff{buff.name, buff.value});
        }
    }
    const Overloaded key{[](const Section& section) { return section.kind; },
                         [](const Buff& buff) { return buff.name; }};
    m_sheetBuff->ShowItems<BlockMain, BlockSub>(std::move(rows), key);
    m_sheetBuff->SetViewPositionToItemAt(place);
}
void GUI_CommanderAbilityPopup::BlockMain::OnUpdatedBlock(const Section& section) {
    m_lblTitle->text = section.name;
    m_goStateIcon[0]->setActive(!section.isOpen);
    m_goStateIcon[1]->setActive(section.isOpen);
}
void GUI_CommanderAbilityPopup::BlockSub::OnUpdatedBlock(const Buff& buff) {
    m_lblContents->text = buff.name;
    m_lblValue->text = buff.value;
}

static const Named<GUI_CommanderAbilityPopup> s_named;

}  // namespace game
