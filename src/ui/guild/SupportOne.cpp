/*
 * Lets the player pick one guild member and send him resources, limited by what the player holds
 * and by the room in that member's depot. Choose stores the member and empties the amounts; Draw
 * then rebuilds the member rows and sets the limit of each amount. Capacity and Load measure in
 * the same unit, so Draw and Now can compare them. Act passes the chosen amounts on to a popup.
 * The methods share m_chosen, where 0 stands for nobody.
 */
#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/guild/GUI_GuildSupportResourcePopup.h"
#include "ui/guild/GUI_GuildSupportWindow.h"
#include "ui/system/GUIScene.h"

namespace game {

// The index in assets is one less than the enum value: asset 0 is resource point 1. The order of
// the groups in the scene must therefore follow the enum.
static EnumResourcePoint KindOf(std::size_t asset) {
    return static_cast<EnumResourcePoint>(asset + 1);
}
static std::int64_t WeightOf(std::size_t asset) {  // room that one unit takes in a depot
    const EnumResourcePoint kind = KindOf(asset);
    const std::int64_t weight = kind == EnumResourcePoint::Iron     ? COMMON_CONST_INFO::RESOURCE_SIZE_IRON
                                : kind == EnumResourcePoint::Dollar ? COMMON_CONST_INFO::RESOURCE_SIZE_DOLLAR
                                                                    : 1;
    // Draw divides by this weight, so a table value of 0 must not get through.
    return std::max<std::int64_t>(weight, 1);
}

// Looks the member up anew on each call, so a depot level that has changed counts at once. A
// missing member or a missing table row gives 0.
std::int64_t SupportOne::Capacity() const {
    const auto member = MyGuild::GuildMemberContainer().GetData(m_chosen);
    const auto* const depot = member ? COMMON_BUILDING_DEPOT_INFO::Instance().GetTABLE(
                                           static_cast<std::int64_t>(eBuildingKind::DEPOT), member->DepotLV)
                                     : nullptr;
    return depot ? depot->CarryingCapacity : 0;
}
std::int64_t SupportOne::Load() const {
    std::int64_t load = 0;
    // With a weight of 5, 10 units take 50; 20 units of a resource with weight 1 bring the load to
    // 70.
    for (std::size_t i = 0; i < assets.size(); ++i) load += assets[i].count.Count() * WeightOf(i);
    return load;
}

void SupportOne::Begin() {
    Choose({});
}
void SupportOne::Choose(const ItemData& member) {
    // A member who has already been served can't be chosen: a click on him clears the choice, just
    // as Begin does with an empty item, whose userID is 0.
    m_chosen = member.isServed ? 0 : member.userID;
    for (Asset& asset : assets) asset.count.SetRange(1, 0);  // empty until the next draw, which sets it anew
}

void SupportOne::Draw() {
    const auto& sent = MyGuild::GuildSupportAssetContainer();
    std::vector<ItemData> rows;
    for (const auto& member : MyGuild::GuildMemberContainer().FindAll(
             [](const GuildMemberObj& member) { return member.MyObjID != std::uint64_t(User::UserID()); })) {
        const bool isServed = sent.IsAlreadySend_PersonalSupportAsset(static_cast<std::int64_t>(member->MyObjID));
        // Drops the choice once the member has been served. This has to come before the row is
        // built, as isChosen is compared with m_chosen below.
        if (isServed && member->MyObjID == m_chosen) m_chosen = 0;
        rows.push_back({.userID = member->MyObjID,
                        .name = member->Name,
                        .imageID = member->ImageID,
                        .castleLevel = member->CastleLV,
                        .commanderRank = member->CommanderRank,
                        .depotLevel = member->DepotLV,
                        .guildRank = static_cast<std::int64_t>(member->Rank),
                        .battlePower = member->BattlePower,
                        .isServed = isServed,
                        .isChosen = member->MyObjID == m_chosen});
    }
    // Lowest castle level first. The user ID settles ties, so that members of equal level keep
    // their order from one draw to the next.
    std::ranges::sort(rows, {}, [](const ItemData& row) { return std::tuple(row.castleLevel, row.userID); });
    // Has to read rows before the next line moves them into the sheet.
    Show(go_Empty, rows.empty());
    sheet_Member->ShowItems<Block>(std::move(rows), &ItemData::userID);

    // The player can send what he has, as far as the member's depot has room for it.
    const std::int64_t least = COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_ASSET_MIN_COUNT, capacity = Capacity();
    for (std::size_t i = 0; i < assets.size(); ++i) {
        Asset& asset = assets[i];
        // The room left by the other assets: this asset's own share is added back, as its count is
        // about to be limited anew. With a capacity of 1000, a load of 700 and 100 units of weight
        // 2 here, the room is 500 and at most 250 units fit. Load is called in each turn because
        // an earlier turn may have changed a count.
        const std::int64_t room = capacity - Load() + asset.count.Count() * WeightOf(i);
        const std::int64_t held = User::ResourcePointContainer().GetAmount(KindOf(i));
        const std::int64_t most = capacity > 0 ? std::min(held, room / WeightOf(i)) : held;
        // The slider's scale depends on the whole depot, not on the room left, so it stays put
        // while the other amounts change. Only the limit moves along it.
        asset.count.SetSliderEnd(capacity > 0 ? capacity / WeightOf(i) : held);
        // An unchanged limit is not set again, so a plain redraw leaves the player's count alone.
        if (asset.count.Most() != most) asset.count.SetRangeOrNone(least, most);
        asset.lbl_Count->text = Util::MakeAmountString(asset.count.Count());
    }
}
void SupportOne::Block::OnUpdatedBlock(const ItemData& item) {
    player.Show({.portrait = item.imageID, .rank = item.commanderRank, .guildNick = {}, .name = item.name});
    Util::SpriteToGuildRank(spr_Rank, item.guildRank);
    lbl_Level->text = std::to_string(item.castleLevel);
    lbl_Power->text = Util::MakeAmountString(item.battlePower, {.fullset = true});
    // A member without a depot has level 0; his label still gets its text below but is hidden.
    Show(lbl_Depot, item.depotLevel > 0);
    const auto* const depot =
        COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(eBuildingKind::DEPOT));
    lbl_Depot->text = (depot ? Util::Text(depot->Name) : "") + Util::GetTextLevel(item.depotLevel);
    Show(go_Select, item.isChosen);
    Show(go_Dimmed, item.isServed);
}

// The tip asks for a member until one is chosen, then shows load and capacity, in red when the
// load is too great. The button needs a member, something to send and enough room. Without a depot
// the capacity is 0, so a load above 0 can never pass.
SupportPage::Action SupportOne::Now() const {
    const std::int64_t load = Load(), capacity = Capacity();
    const auto amount = [](std::int64_t units) { return Util::MakeAmountString(units, {.fullset = true}); };
    const std::string room = Util::TextFormat("GUILD_UI_SUPPORT_BOTTOM_TEXT2", amount(load), amount(capacity));
    return {.caption = Util::Text("GUILD_BUTTON_SUPPORT_TAB2_SEND"),
            .tip = m_chosen
                       ? Util::MakeLabelColorBBCodeText(room, load > capacity ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1)
                       : Util::Text("GUILD_UI_SUPPORT_BOTTOM_TEXT1"),
            .isUsable = m_chosen && load > 0 && load <= capacity};
}
void SupportOne::Act(GUI_GuildSupportWindow& window) {
    std::vector<ObjID> sent;
    for (std::size_t i = 0; i < assets.size(); ++i) {
        // Resources with a count of 0 are left out of the shipment. The others carry both kind and
        // count in one ObjID.
        if (const std::int64_t count = assets[i].count.Count()) {
            sent.emplace_back(EnumCategory::Resource, KindOf(i), count);
        }
    }
    // Nothing is sent here: the popup gets the member and the assets, and the window's OnSent as
    // its callback.
    Open<GUI_GuildSupportResourcePopup>(
        {.userID = m_chosen, .assets = std::move(sent), .onSent = {&window, &GUI_GuildSupportWindow::OnSent}});
}

}  // namespace game
