/*
 * Fills one window for two kinds of place: a city with its benefits or a tower with its skills,
 * told apart by the category of the ID. ShowAll redraws it from the live field objects and the
 * tables, while PassTime refreshes just the siege clock every second. ShowCity and ShowTower turn
 * the data into plain Benefit and TowerSkill values, which the blocks of the two sheets draw.
 * Clicks in a block come back to OnReceive or OnChooseSkill, which send a request and change
 * nothing in the window themselves.
 */
#include "ui/field/GUI_CityInfomationWindow.h"

#include "data/loading/QdtManager.h"
#include "data/shown/BuffText.h"
#include "data/shown/CityText.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/tables/COMMON_SIEGE_WORLDWAR_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/field/CityUI.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static const IQDTTower* TowerRowOf(const ObjID& tower) {
    return QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(tower.KIND()));
}

// The ID is captured by value because the callback may run after the caller's reference has ended.
void GUI_CityInfomationWindow::OpenFor(const ObjID& cityOrTower) {
    Util::WhenSeen(cityOrTower, [cityOrTower] { Open<GUI_CityInfomationWindow>({.cityOrTower = cityOrTower}); });
}

std::string GUI_CityInfomationWindow::MainTitle() const {
    return Util::Text(IsTower() ? "COMMON_OCCUPATION_TOWER_PAGE_TITLE" : "COMMON_UI_CITY_INFO");
}
void GUI_CityInfomationWindow::OnBuilt() {
    using Me = GUI_CityInfomationWindow;
    TakeParam(m_param);
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_CITY_REWARD, ID::DATA_BASE_INFO_FIELDTASK});
    BindHelp(btn_Guide, CLIENT_HELP_POPUP_INFO::KIND_CITY_INFO);
    BindSheetEvent(sheet_CityBenefit, eSheetEvent::ItemNotify, &Me::OnReceive);
    BindSheetEvent(sheet_TowerSkill, eSheetEvent::ItemNotify, &Me::OnChooseSkill);
    Every(1s, &Me::PassTime);
}
void GUI_CityInfomationWindow::OnOpened(const Param& param) {
    if (m_param.cityOrTower.IsEmpty()) return Close();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
    // Asks the server for the daily rewards if they aren't up to date.
    if (!IsTower()) User::CityRewardContainer().CheckRequestCondition_DailyReward();
}

void GUI_CityInfomationWindow::ShowAll() {
    for (SceneObject* const part : {goCityMap.get(), &sheet_CityBenefit->object()}) part->setActive(!IsTower());
    for (SceneObject* const part : {goTowerMap.get(), &sheet_TowerSkill->object()}) part->setActive(IsTower());
    lbl_ListTitle->text = Util::Text(IsTower() ? "COMMON_OCCUPATION_TOWER_FUNCTION" : "COMMON_UI_CITY_BENEFIT");
    ShowOwner();
    IsTower() ? ShowTower() : ShowCity();
}
// Works for both kinds of place. The guild's ID and nick come from the common object, while mark
// and name are read from the city or tower type, whichever lookup succeeds.
void GUI_CityInfomationWindow::ShowOwner() {
    using enum Util::SpriteSize;
    const auto& objects = Field::FieldObjectContainer();
    const auto object = objects.GetData(m_param.cityOrTower);
    const auto city = objects.GetData<FODCity>(m_param.cityOrTower);
    const auto tower = objects.GetData<FODCityTower>(m_param.cityOrTower);
    const bool isHeld = object && object->GuildID > 0;
    const std::int64_t mark = city ? city->GuildMark : tower ? tower->GuildMark : 0;
    Show(go_FlagRoot, isHeld);
    Util::SpriteTo(spr_FlagSymbol, Util::GetGuildMarkSymbolSpriteKey(mark, Big));
    Util::SpriteTo(spr_FlagBack, Util::GetGuildMarkBackGroundSpriteKey(mark, Big));
    const auto siegedCity = Util::FindCity(m_param.cityOrTower);
    const bool isSieged = siegedCity && siegedCity->IsDuringSiegeWar();  // whoever holds the city can still lose it
    // Holding and siege together choose one of four texts. Without a holder the method ends here;
    // past this point isHeld guarantees that object isn't null.
    if (!isHeld) {
        lbl_Owner->text = Util::Text(isSieged ? "COMMON_OCCUPATION_NO_OWN_GUILD" : "COMMON_OCCUPATION_NO_OWNER_GUILD");
        return;
    }
    const std::string name = Util::MakeTextNameTagOnly(city ? city->GuildName : tower ? tower->GuildName : "");
    const std::string guild = Util::MakeTextGuildNickTagOnly(object->GuildNick) + " " + name;
    lbl_Owner->text =
        Util::TextFormat(isSieged ? "COMMON_OCCUPATION_TEMP_OWN_GUILD" : "COMMON_OCCUPATION_OWN_GUILD", guild);
}

// The city

// Number of the current siege, or of the next one. Only the first few sieges bring a reward of their own.
static int NextSiege(const FODCity& city) {
    // The negated flag counts as 1 outside a siege. With SiegeWarCnt 2 the result is 2 while a
    // siege runs and 3 between sieges, so the count must already include the running one.
    return city.SiegeWarCnt + !city.IsDuringSiegeWar();
}
// The limit comes from the world war row if the city is of that kind and has a row, otherwise from
// the common constant. With a limit of 3, a city with 2 sieges behind it still qualifies (3 <= 3),
// and one with 3 behind it doesn't (4 <= 3).
static bool HasFirstReward(const FODCity& city) {
    const std::uint64_t kind = city.MyObjID.KIND();
    const auto* const world = Util::IsWorldWarCity(kind)
                                  ? COMMON_SIEGE_WORLDWAR_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind))
                                  : nullptr;
    return NextSiege(city) <= (world ? world->SiegeBattleCount : COMMON_SIEGE_INFO::FIRST_REWARD_LIMIT_COUNT);
}
void GUI_CityInfomationWindow::ShowCity() {
    const IQDTCity* const row = Util::CityRowOf(m_param.cityOrTower);
    const auto city = Util::FindCity(m_param.cityOrTower);
    // The row gives names and rewards, the live object gives holder and siege. If either is
    // missing, the list is emptied so that no benefits of another city stay behind.
    if (!row || !city) return sheet_CityBenefit->ClearAllItems();
    lbl_Name->text = Util::TextCityGradeName(*row);
    map.Choose(*row);

    std::vector<Benefit> benefits;
    const bool isLost = city->CityStatus == EnumCityStatus::Disabled;
    // Returns a pointer into the vector so that the caller can fill in the rest. The next
    // push_back may move the elements, so use it before adding another benefit. A reward of kind 0
    // adds nothing and gives null; one without texts is still added.
    const auto add = [&](const ObjID& reward, Benefit::Kind kind) -> Benefit* {
        if (reward.KIND() == 0) return nullptr;
        const auto texts = Util::GetItemNameAndDesc(reward).value_or(Util::tooltipData());
        benefits.push_back(
            {.content = reward, .kind = kind, .title = texts.szTitle, .desc = texts.szDesc, .isLost = isLost});
        return &benefits.back();
    };
    if (const auto first = row->GetFirstReward(); !first.empty() && HasFirstReward(*city)) {
        if (Benefit* const benefit = add(first[0], Benefit::First)) {
            benefit->title = Util::TextFormat("COMMON_OCCUPATION_FIRST_REWARD_TITLE", Util::TextCityGrade(*row),
                                              Util::Text(row->GetNameKey()), NextSiege(*city));
        }
    }
    // The test for a positive ID keeps an unheld city from matching a player whose own guild ID is
    // 0.
    const bool isMine = city->GuildID > 0 && city->GuildID == User::GuildDBID() && !city->IsDuringSiegeWar();
    for (const ObjID& reward : row->GetDailyReward()) {
        Benefit* const benefit = add(reward, Benefit::Daily);
        if (!benefit) continue;
        // isForHim decides whether the button is there, isReady whether it can be pressed. The
        // container is asked about the city and not the reward, so all daily rewards become ready
        // together.
        benefit->isForHim = isMine && !isLost;
        benefit->isReady = User::CityRewardContainer().CanReceive_CItyDailyReward(m_param.cityOrTower, false);
    }
    for (const ObjID& id : row->GetBuffReward()) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(id);
        if (!buff) continue;
        benefits.push_back({.content = id,
                            .kind = Benefit::Buff,
                            .title = Util::BuffTitleString(buff),
                            .desc = Util::TextOfBuff(*buff),
                            .isLost = isLost});
    }
    sheet_CityBenefit->ShowItems<BenefitBlock>(std::move(benefits), &Benefit::content);
}
void GUI_CityInfomationWindow::BenefitBlock::OnUpdatedBlock(const Benefit& benefit) {
    const bool isBuff = benefit.kind == Benefit::Buff;
    lbl_title->text = benefit.title;
    lbl_Desc->text = benefit.desc;
    Show(go_Reward, !isBuff);
    Show(spr_BuffIcon, isBuff);
    // The item slot and the button lie under go_Reward, which is hidden for a buff, so they can be
    // left as they are.
    if (isBuff) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(benefit.content);
        if (buff) Util::SpriteTo(spr_BuffIcon, buff->GetSpriteKey());
        return;
    }
    itemSlot_Reward->Show(benefit.content);
    (*itemSlot_Reward)->SetDimmed(benefit.isLost);
    (*itemSlot_Reward)->SetBan(benefit.isLost);
    // The lambda copies the ID, since the click comes later, when the reference to benefit may
    // have ended.
    if (benefit.kind == Benefit::First) {
        (*itemSlot_Reward)->BindButtonEvent({*this, [reward = benefit.content] {
                                                 GUI_Utility::OpenPackageItemList(
                                                     reward, Util::Text("COMMON_OCCUPATION_FIRST_REWARD_POPUP_TITLE"),
                                                     Util::TextFormat("COMMON_OCCUPATION_FIRST_REWARD_POPUP_CONTENTS",
                                                                      COMMON_SIEGE_INFO::FIRST_REWARD_LIMIT_COUNT));
                                             }});
    }
    // A daily reward that was earned but can't be taken now keeps an unusable button. First
    // rewards leave isForHim false and so show none.
    Show(btn_Receive, benefit.isForHim);
    SetUsable(btn_Receive, benefit.isReady);
    btn_Receive->SetTitleText(Util::Text("CITY_REWARD_TEXT"));
}
// The clicked benefit isn't needed: the request names the city alone, so it is the same from every
// daily row.
void GUI_CityInfomationWindow::OnReceive(Benefit&) {
    AskOnce<proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK>(SendHandle::SendGS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ,
                                                            m_param.cityOrTower);
}

// The tower

void GUI_CityInfomationWindow::ShowTower() {
    const auto tower = Field::FieldObjectContainer().GetData<FODCityTower>(m_param.cityOrTower);
    const IQDTTower* const row = TowerRowOf(m_param.cityOrTower);
    const IQDTCity* const city = tower ? Util::CityRowOf(tower->OwnerCityID) : nullptr;
    // A null tower leaves city null too, so this check also covers the uses of tower below.
    if (!row || !city) return sheet_TowerSkill->ClearAllItems();
    lbl_Name->text = Util::Text(row->GetNameKey());
    Util::SpriteTo(sprLinkCity, city->GetPortraitBIGSpriteKey());
    // The index is cast to EnumCityTowerPos, so the children of goTowerMap/towers must stand in
    // that order. A position for which the owner city has no tower row is hidden.
    for (std::size_t place = 0; place < towers.size(); ++place) {
        const auto* const each =
            QdtManager::GetQDTTower<IQDTTower>(tower->OwnerCityID.KIND(), static_cast<EnumCityTowerPos>(place));
        towers.objectAt(place).setActive(each != nullptr);
        if (!each) continue;
        const bool isShown = each->GetKIND() == row->GetKIND();
        Util::SpriteTo(towers[place].sprTower,
                       std::string(each->GetInfoIconKey()) + (isShown ? "_ACTIVE" : "_INACTIVE"));
        Util::SpriteTo(towers[place].sprLine, isShown ? "Win32_guide_line_active" : "Win32_guide_line");
        towers[place].pointer.Show(isShown ? "FX_UI_CITYINFO_POINTRING" : "");
    }

    const auto sieged = Util::FindCity(m_param.cityOrTower);
    // Choosing needs both a running siege and the player's authority over this tower, so outside a
    // siege the buttons are hidden even from those who have it.
    const bool canChoose = sieged && sieged->IsDuringSiegeWar() && Util::IsAuthorityTowerSkillUser(m_param.cityOrTower);
    std::vector<TowerSkill> skills;
    for (const auto& [type, skill] : {std::pair(EnumCityTowerSkill::Attack, row->GetAttackSkill()),
                                      std::pair(EnumCityTowerSkill::Defence, row->GetDefenceSkill())}) {
        if (!COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill)) continue;
        // UseSkillType counts only while the siege runs. Outside one, neither skill is marked as
        // used, whatever value it holds.
        skills.push_back({type, skill, sieged && sieged->IsDuringSiegeWar() && tower->UseSkillType == type, canChoose});
    }
    sheet_TowerSkill->ShowItems<TowerSkillBlock>(std::move(skills), &TowerSkill::type);
}
void GUI_CityInfomationWindow::TowerSkillBlock::OnUpdatedBlock(const TowerSkill& skill) {
    const bool isDefence = skill.type == EnumCityTowerSkill::Defence;
    const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill.buff);
    lbl_title->text =
        Util::Text(isDefence ? "COMMON_OCCUPATION_TOWER_CITY_DEFENCE" : "COMMON_OCCUPATION_TOWER_CITY_ATTACK");
    if (buff) {
        Util::SpriteTo(spr_BuffIcon, buff->GetSpriteKey());
        lbl_BuffDesc->text = Util::TextOfBuff(*buff);
    }
    // A player who may choose sees a button on every row, disabled for the skill in use. Other
    // players see no button but still get the mark and the effect.
    Show(btn_Use, skill.canBeChosen);
    SetUsable(btn_Use, !skill.isUsed);
    Show(spr_Use, skill.isUsed);
    using Effects = CLIENT_EFFECT_UI_INFO;
    const std::string_view used = isDefence ? Effects::FX_UI_CITY_TOWER_SKILL_DEF : Effects::FX_UI_CITY_TOWER_SKILL_ATK;
    effect.Show(skill.isUsed ? used : "");
}
void GUI_CityInfomationWindow::OnChooseSkill(TowerSkill& skill) {
    if (!skill.isUsed) {
        AskOnce<proto::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_ACK>(
            SendHandle::SendGS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ, m_param.cityOrTower, skill.type);
    }
}

static const Named<GUI_CityInfomationWindow> s_named;

}  // namespace game
