/*
 * Turns the stored missile reports into one flat list, in which a title row for each report is
 * followed by a row for each of its shots. ShowAll is registered in OnBuilt together with a data
 * ID; it collects, sorts and flattens the reports and hands the rows to the sheet. The sheet's two
 * block classes then draw the rows, looking up missile names and tiers in the product table.
 * Forget asks the server to clear the reports.
 */
#include "ui/battles/GUI_MissileReportPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "requests/Missions.h"
#include "ui/controls/Portraits.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_MissileReportPopup::OnBuilt() {
    Draws(&GUI_MissileReportPopup::ShowAll, {ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    m_closeButtons = {m_btnOK};
}
void GUI_MissileReportPopup::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
}
void GUI_MissileReportPopup::OnRefreshed(const Param&, bool opening) {
    // Only an opening moves the list to its top; a later refresh leaves the reader's place alone.
    if (opening) m_Sheet->SetViewPositionToItemAt(0);
}
void GUI_MissileReportPopup::Forget() const {
    // The content ID is built from the missile category and a 0 instead of the ID of a single
    // report.
    SendHandle::SendGS_FIRST_CONTENTS_REPORT_CLEAR_REQ(
        static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Missile, 0)));
}

void GUI_MissileReportPopup::ShowAll() {
    std::vector<Ptr<const FirstContentsObj>> reports;
    for (const auto& [id, content] : User::FirstContentsContainer().Repository()) {
        // The repository is filtered by category first because the code below reads each entry as
        // a MissileReportInfo.
        if (content->GetContentCategory() == EnumCategory::Missile) reports.push_back(content);
    }
    // Sorting by Time with greater puts the newest report first. Reports with equal times may come
    // in either order.
    std::ranges::sort(reports, std::greater(),
                      [](const auto& report) { return report->template Get<MissileReportInfo>().Time; });

    std::vector<std::variant<Title, Shot>> rows;
    for (const auto& content : reports) {
        const auto& report = content->Get<MissileReportInfo>();
        const std::uint64_t id = content->MyObjID;
        rows.emplace_back(
            Title{id, Util::MakeNameTagText("", report.GuildNick, report.Name), report.Level, report.Time});
        // Starts again at 0 for each report and grows with each shot, so it is unique only
        // together with the report's ID.
        int index = 0;
        for (const MissileAttack& attack : report.MissileAttacks) {
            rows.emplace_back(Shot{id, index++, report.TargetUserID == static_cast<std::uint64_t>(User::UserID()),
                                   attack.Damage > 0, attack.KIND,
                                   static_cast<std::int64_t>(ObjID::GetKIND(attack.nDamagedHeroContentID)),
                                   attack.DamagedUnits});
        }
    }
    // Gives each row a key: a title has the report's ID alone, a shot the pair of ID and index.
    // The first two shots of report 7 get (7, 0) and (7, 1).
    const Overloaded key{[](const Title& row) { return row.report; },
                         [](const Shot& row) { return std::pair(row.report, row.index); }};
    m_Sheet->ShowItems<TitleBlock, ShotBlock>(std::move(rows), key);
}
void GUI_MissileReportPopup::TitleBlock::OnUpdatedBlock(const Title& title) {
    m_lblName->text = title.name;
    m_lblTime->text = Util::GameTimeSpanToStringRoughly(title.time);
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, title.level);
}
void GUI_MissileReportPopup::ShotBlock::OnUpdatedBlock(const Shot& shot) {
    const std::string_view outcome =
        shot.isAtPlayer ? (shot.hasHit ? "BASE_UI_DEFENSE_BASE_DETAIL_DESC_17" : "BASE_UI_DEFENSE_BASE_DETAIL_DESC_16")
                        : (shot.hasHit ? "BASE_UI_DEFENSE_BASE_DETAIL_DESC_08" : "BASE_UI_DEFENSE_BASE_DETAIL_DESC_09");
    // The flag is true when the result favours the player: a hit on the opponent (false != true)
    // or a miss at the player's base (true != false).
    ShowOutcome(*m_lblTitle, outcome, shot.isAtPlayer != shot.hasHit);
    Util::SpriteToHeroPortraitRound(m_sprPortrait, shot.hero);
    const auto* const missile = COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE(shot.missile);
    // A missile kind that is not in the table gives an empty tier and an empty name.
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, missile ? std::to_string(missile->Tier) : "");
    m_lblName->text = missile ? Util::Text(missile->Name) : "";
    // Sets each slot on or off, so a row with two lost units shows two slots and hides three.
    // Units beyond the fifth are not shown.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots.objectAt(i).setActive(i < shot.lostUnits.size());
        if (i < shot.lostUnits.size()) slots[i].Show(shot.lostUnits[i]);
    }
}

static const Named<GUI_MissileReportPopup> s_named;

}  // namespace game
