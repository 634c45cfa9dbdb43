/*
 * Shows one hero in a popup, from one of three sources: another player's hero fetched from the
 * server, a hero on offer, or the player's own. Begin clears m_hero and shows a loading message;
 * ShowAll fills m_hero for the last two sources, while for the first AskForHero sends a request
 * and OnHeroCame fills it. ShowHero then swaps the message for the portrait and details. The grade
 * that the player looks at lives in `grades`, whose changes come back through ShowGrade, so that
 * part can be redrawn alone.
 */
#include "ui/heroes/GUI_HeroInfoPopup.h"

#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroShow.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/Prices.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/proto/GS_HERO.h"
#include "requests/Heroes.h"

namespace game {

void GUI_HeroInfoPopup::OnBuilt() {
    using Me = GUI_HeroInfoPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForHero);
    Draws(&Me::ShowAll);
    m_sheetUpgrade.Bind(*this);
    grades.Bind(this, &Me::ShowGrade);
    ReceiveGameEvent(&Me::OnHeroCame);
    ReceivePacket(&Me::OnAnswer);
}

void GUI_HeroInfoPopup::Begin() {
    // An empty m_hero is what makes AskForHero send a request and ShowAll treat the next hero as
    // new.
    m_hero.reset();
    ShowMessage("COMMON_RANKING_ER_LOADING");
}
void GUI_HeroInfoPopup::AskForHero() {
    // An earlier request may still be waiting for its turn; it is dropped, as m_param may name
    // another hero by now.
    m_asking.stop();
    if (m_param.userDatabaseID && !m_hero) m_asking = run(AskServer());
}
// The sources are tried in order: a user id wins over an offer, and an offer over the player's own
// hero. For another player's hero nothing is drawn until the answer is there.
void GUI_HeroInfoPopup::ShowAll() {
    // Must be read before m_hero is filled below. On later redraws it is false, so the grade that
    // the player has picked isn't reset.
    const bool isNew = !m_hero;
    if (m_param.userDatabaseID) {
        if (m_hero) ShowHero(false);
    } else if (m_param.offer) {
        m_hero.emplace();
        m_hero->id = ObjID(EnumCategory::Hero, m_param.offer->kind);
        m_hero->level = m_param.offer->level;
        m_hero->step = m_param.offer->grade;
        ShowHero(isNew);
    } else if (const auto own =
                   User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(m_param.heroID.KIND()))) {
        m_hero = *own;
        ShowHero(isNew);
        std::vector<EquipmentItemObj> equipments;
        for (const ObjID& id : own->Equipments) {
            if (const auto piece = User::EquipInventoryContainer().GetData(id)) equipments.push_back(*piece);
        }
        ShowEquipments(equipments, !own->IsEquipmentUnlocked());
    }
}

// Asks for another player's hero. Repeated requests for the same hero wait a little.
Routine GUI_HeroInfoPopup::AskServer() {
    constexpr double kOften = 5;  // seconds
    static std::map<ObjID, double> s_asked;
    const double now = frame().realTime;
    // The map is static and so shared by all openings. A hero asked for at second 100 is still in
    // it at 103, but is dropped at 106, and the request then goes out at once. emplace leaves an
    // existing time untouched, so a repeat doesn't renew it.
    std::erase_if(s_asked, [&](const auto& each) { return now - each.second >= kOften; });
    const auto [asked, isFirst] = s_asked.emplace(m_param.heroID, now);
    if (!isFirst) co_await realSeconds(now - asked->second);
    AskOnce<proto::GS_HERO_INFO_ACK>(SendHandle::SendGS_HERO_INFO_REQ, m_param.userDatabaseID, m_param.heroID);
}
void GUI_HeroInfoPopup::OnHeroCame(const HERO_INFO_ACK_COMPLETE& answer) {
    const auto& hero = answer.pHeroShowObj;
    // An answer without a hero, or one that arrives while the popup shows an offer or the player's
    // own hero, is ignored.
    if (!hero || !m_param.userDatabaseID) return;
    if (hero->MyObjID.DatabaseID() != m_param.heroID.DatabaseID()) return;  // a late answer about another hero
    m_hero = *hero;
    ShowHero(true);
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const auto* const row = heroes.GetDEFAULT(static_cast<std::int64_t>(hero->MyObjID.KIND()));
    const auto* const slot = row ? heroes.GetEQUIPMENTSLOT(row->Rare) : nullptr;
    // Another player's hero brings his level but the unlock level comes from the table by rarity.
    // Without a table row the slots count as locked.
    ShowEquipments(hero->Equipments, !slot || hero->Level < slot->UnlockLV);
}
// Only these two errors replace the text. The message area is still visible then, because Begin
// opened it and no hero has come.
void GUI_HeroInfoPopup::OnAnswer(const proto::GS_HERO_INFO_ACK*, const IPACKET_ERROR* error) {
    if (Is(error, proto::Error::E_HERO_NOT_FOUND)) m_lblMessage->text = Util::Text("E_HERO_NOT_FOUND");
    if (Is(error, proto::Error::E_USER_NOT_FOUND)) m_lblMessage->text = Util::Text("E_USER_NOT_FOUND");
}

void GUI_HeroInfoPopup::ShowMessage(std::string_view textKey) {
    Show(m_goPortrait, false);
    Show(m_goInfoGroup, false);
    Show(m_goEmptyArea, true);
    m_lblMessage->text = Util::Text(textKey);
}

// Expects m_hero to be filled. If the table doesn't know the hero's kind, the popup stays as it
// was.
void GUI_HeroInfoPopup::ShowHero(bool isNew) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(m_hero->id.KIND()));
    if (!row) return;
    lbl_Name->text = Util::Text(row->Name);
    Util::SpriteTo(spr_Type, Util::GetBattleUnitBranchSpriteKey(row->UnitType));
    Util::SpriteTo(spr_Portrait, row->FullPortraitSpriteKey);
    lbl_Level->text = std::to_string(m_hero->level);
    Show(m_goLevel, !m_param.offer);
    Show(m_goEquips, !m_param.offer);
    // For an offer the grades start at the default step and lead to the offered one; for an
    // existing hero both ends are his own step. ShowGrade reads the result, so it has to come
    // afterwards.
    if (isNew) grades.Begin(row->KIND, m_param.offer ? Util::HeroStep() : m_hero->step, m_hero->step);
    ShowGrade();
    Show(m_goPortrait, true);
    Show(m_goInfoGroup, true);
    Show(m_goEmptyArea, false);
}

// Slots beyond the last piece are shown empty. Kind and level are passed instead of an id, so
// pieces of another player, which aren't in this player's inventory, can be shown too.
void GUI_HeroInfoPopup::ShowEquipments(const std::vector<EquipmentItemObj>& equipments, bool isLocked) {
    for (std::size_t i = 0; i < m_listEquipSlot.size(); ++i) {
        ItemSlot& slot = m_listEquipSlot[i];
        i < equipments.size() ? slot->MakeEquipment({.KIND = equipments[i].Kind(), .level = equipments[i].Level})
                              : slot->MakeEmpty();
    }
    Show(m_goEquipLock, isLocked);
}

// Grades

void GUI_HeroInfoPopup::ShowGrade() {
    if (!m_hero) return;  // the server hasn't sent the hero yet
    const auto kind = static_cast<std::int64_t>(m_hero->id.KIND());
    m_sheetUpgrade.Show(*m_hero, grades.Step());
    static constexpr EnumBuffCategory kStats[] = {EnumBuffCategory::CP, EnumBuffCategory::MaxLife,
                                                  EnumBuffCategory::BaseDamage, EnumBuffCategory::Defense};
    for (std::size_t i = 0; i < listItemStat.size(); ++i) listItemStat[i].Show(kStats[i], kind, m_hero->level);
    ShowNeededPieces();
}

// For a hero who is on offer, shows how many of his pieces the player has and needs.
void GUI_HeroInfoPopup::ShowNeededPieces() {
    const auto kind = static_cast<std::int64_t>(m_hero->id.KIND());
    const ObjID piece = Util::GetHeroConsumptionPiece(kind, grades.Step().Grade, grades.Step().Piece);
    // Hidden if there is no offer or if the chosen step has no piece to consume.
    Show(lbl_Piece, m_param.offer && !piece.IsEmpty());
    const std::int64_t held = User::InventoryContainer().GetItemCount(piece.ContentID());
    const std::int64_t needed =
        Util::CalcConsumption({.target = ObjID::MakeContentID(EnumCategory::Hero, 0),
                               .effect = ObjID::MakeContentID(EnumBuffCategory::ConsumeItem, EnumCategory::Hero)},
                              piece);
    // The bracket codes colour the numbers: 9 held of 10 needed is red, 10 of 10 is white. The
    // closing code ends the colour.
    lbl_Piece->text = Util::Text("COMMON_UI_POPUP_HERO_INFO_OWN") + (held < needed ? " [D7433E]" : " [FFFFFF]") +
                      Util::TextFormat("COMMON_UI_POPUP_HERO_INFO_NECESSARY", held, needed) + "[-]";
}

static const Named<GUI_HeroInfoPopup> s_named;

}  // namespace game
