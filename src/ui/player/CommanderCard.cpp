/*
 * Fills a commander's card from a CommanderShowObj and reacts to clicks on it. Bind connects the
 * listeners, while Show writes the labels and turns the equipment and heroes into rows for two
 * sheets. The blocks draw these rows and report clicks, and the listeners get the same row back,
 * so a row must carry all that its popup needs. The card doesn't keep the commander itself.
 */
#include "ui/player/CommanderCard.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_COMMANDER_PORTRAIT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroShow.h"
#include "platform/device/ZQPlugin.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/system/GUIScene.h"

namespace game {

void CommanderCard::Bind(GUIDisplay& window) {
    Listen(window, m_BtnNickNameCopy, [this] {
        // The label is the source because the card stores no commander to take the name from.
        ZQPlugin::SetCopyBufferString(m_lblName->shownText());
        ToastMessage::Show(Util::Text("COMMANDER_INFO_COPY_NICKNAME"));
    });
    m_SheetTroops->m_itemColumnCount = 4;
    ListenToRows<Hero>(window, m_SheetTroops, eSheetEvent::ItemNotify,
                       [](const Hero& hero) { Util::OpenHeroDetailInfo(hero.userID, hero.id); });
    ListenToRows<WornSet>(window, m_SheetEquipset, eSheetEvent::ItemNotify, [](const WornSet& row, int place) {
        // The number is the one that SetBlock::OnInitialized gave to the button, 0 to 5; at()
        // throws for anything else. Empty places can't be clicked because their slot is hidden.
        const auto& piece = row.places.at(static_cast<std::size_t>(place));
        Open<GUI_EquipmentInfoPopup>({.pieces = {{ObjID(EnumCategory::Equipment, piece.KIND), piece.level,
                                                  static_cast<std::int32_t>(piece.awakenLv)}}});
    });
}

// Sorts the pieces into one row for each set. Positions count on through the sets, so the order of
// the set groups decides which positions belong to a row: 1 to 6 to the first, 7 to 12 to the
// second.
static std::vector<CommanderCard::WornSet> SetsOf(const CommanderShowObj& commander) {
    const bool isOwn = commander.MyObjID == User::ObjID();  // others don't see a piece's exp and lock
    std::vector<CommanderCard::WornSet> rows;
    for (const std::int64_t set : COMMON_ITEM_EQUIP_INFO::Instance().GetRepoCommanderSetGroup()) {
        if (set == 0) continue;  // pieces without a set
        CommanderCard::WornSet row{.set = set};
        // Uses the number of rows finished so far, so a skipped set takes up no positions. With
        // one row done, first is 7, and a piece at position 9 lands at index 2.
        const std::int64_t first = std::ssize(rows) * CommanderCard::kPlaces + 1;
        for (const EquipmentItemObj& piece : commander.Equipments) {
            if (piece.Pos < first || piece.Pos >= first + CommanderCard::kPlaces) continue;
            row.places[static_cast<std::size_t>(piece.Pos - first)] = {.KIND = piece.Kind(),
                                                                       .level = piece.Level,
                                                                       .exp = isOwn ? piece.Exp : 0,
                                                                       .awakenLv = piece.AwakenLv,
                                                                       .locked = isOwn && piece.Locked};
        }
        rows.push_back(row);
    }
    return rows;
}
// Makes the hero rows, strongest first. Heroes of equal power keep the order in which they came.
static std::vector<CommanderCard::Hero> HeroesOf(const CommanderShowObj& commander) {
    std::vector<CommanderCard::Hero> rows;
    const auto& heroes = COMMON_HERO_INFO::Instance();
    for (const HeroSimpleObj& hero : commander.Heroes) {
        const auto kind = static_cast<std::int64_t>(hero.MyObjID.KIND());
        // A hero needs both its level row and its default row; one without them is logged and left
        // out, and the others still appear.
        if (!heroes.GetTABLE(kind, hero.Level) || !heroes.GetDEFAULT(kind)) {
            QDebug::LogError("There is no hero {0} of level {1}", kind, hero.Level);
            continue;
        }
        rows.push_back(
            {static_cast<std::int64_t>(commander.MyObjID.DatabaseID()), hero.MyObjID, hero, hero.BattlePower});
    }
    std::ranges::stable_sort(rows, std::greater(), &CommanderCard::Hero::power);
    return rows;
}

// Replaces the rows of both sheets as a whole, so it can be called again for another commander.
void CommanderCard::Show(const CommanderShowObj& commander) {
    const auto model = static_cast<std::int64_t>(commander.HeroModelID);
    const auto* const look = CLIENT_COMMANDER_PORTRAIT_INFO::Instance().GetTABLE(model);
    if (look) Util::TextureTo(m_sprCommanderModel, look->PortraitTexKey);
    Util::SetPortraitRound(m_SprCustomIcon, m_customPortrait, commander.ImageID);
    Util::SetCommanderRankUI(wrapper_Rank, commander.Rank);
    m_lblName->text = Util::MakeTextNameTagOnly(commander.Name);
    m_lblGuild->text = commander.GuildNick.empty()
                           ? Util::Text("COMMON_UI_POPUP_CAMMANDER_CONDITION_SOLO")
                           : Util::Text("COMMON_UI_POPUP_COMMANDER_INFO_01") + ":" +
                                 Util::MakeNameTagText("", commander.GuildNick, commander.GuildName);
    m_lblCommanderLV->text = std::to_string(commander.CommanderLv);
    m_lblVIP_LV->text = std::to_string(commander.VIP_Lv);
    m_lblBattlePoint->text = Util::MakeAmountString(commander.BattlePower, {.fullset = true});
    // The sub level is added only if it isn't 0: level 12 with sub level 3 gives "12-3", without
    // one "12".
    m_lblHeadQuarter->text = std::to_string(commander.HeadquarterLv) +
                             (commander.HeadquarterSubLv ? "-" + std::to_string(commander.HeadquarterSubLv) : "");
    m_SheetEquipset->SetItems<SetBlock>(SetsOf(commander));
    m_SheetTroops->SetItems<HeroBlock>(HeroesOf(commander));
}

void CommanderCard::SetBlock::OnInitialized() {
    for (int i = 0; i < kPlaces; ++i) NotifyOnClick(listSlot[static_cast<std::size_t>(i)]->btnItemSlot, i);
}
void CommanderCard::SetBlock::OnUpdatedBlock(const WornSet& row) {
    const auto* const look = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(row.set);
    // Name and icon are also written for an unknown set, so nothing of an earlier row stays in the
    // block.
    lblSetBuffName->text = look ? Util::Text(look->Name) : std::string();
    Util::SpriteTo(sprSetBuffIcon, look ? look->IconSpriteKey : std::string_view());
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const bool isFilled = row.places[i].KIND != 0;
        // The qualifier is needed: inside this nested class a plain Show would find
        // CommanderCard::Show and not the free function.
        game::Show(listSprSlotEmpty[i], !isFilled);
        game::Show(listSlot[i].wrapper, isFilled);
        if (isFilled) listSlot[i]->MakeEquipment(row.places[i]);
    }
}

}  // namespace game
