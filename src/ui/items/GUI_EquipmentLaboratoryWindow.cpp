/*
 * Keeps one choice of set, tier and place in m_param and derives the lists, levels, materials and
 * buttons from it. Begin completes the choice on the way in; later clicks change it and then call
 * the drawing methods themselves. ShowPieces stores the state of the chosen craft in m_craft,
 * which materials, buttons, guides and the make button read, so it has to run before them. Making
 * a piece only sends a request: the result is recognised when an inventory event brings an ID that
 * m_held doesn't contain.
 */
#include "ui/items/GUI_EquipmentLaboratoryWindow.h"

#include <algorithm>
#include <cstdlib>

#include "core/Enums.h"
#include "core/Overloaded.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/EquipmentColor.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/proto/GS_CRAFT.h"
#include "platform/shop/ShopRules.h"
#include "requests/Items.h"
#include "ui/items/EquipmentLevels.h"
#include "ui/items/EquipmentOptions.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/items/GUI_EquipmentSetEffectPopup.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

using Workshop = GUI_EquipmentLaboratoryWindow;

void Workshop::OnBuilt() {
    using Me = Workshop;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowSets);
    Draws(&Me::ShowPiece);
    // Of the three drawing methods only this one is given data IDs, because it shows stock, worn
    // pieces and what can be made. The other two depend on tables and the choice alone.
    Draws(&Me::ShowPieces,
          {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_BUILDING,
           ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_EQUIPITEM, ID::DATA_BASE_INFO_EQUIPMENT_SLOT});
    BindSheetEvent(m_sheetSetGroup, eSheetEvent::ItemClicked, &Me::OnClickSet);
    BindSheetEvent(pieces.sheet, eSheetEvent::ItemClicked, &Me::OnClickPiece);
    BindSheetEvent(m_sheetMaterialList, eSheetEvent::ItemNotify, &Me::OnClickMaterial);
    // The lambda reads m_param when it is called, so the sheet gets the choice of that moment and
    // not the one from building time.
    pieces.Bind(*this, [this] { return Param(m_param); });
    BindControlEvent(m_btnTierPrev, &Me::OnClickTier, -1);
    BindControlEvent(m_btnTierNext, &Me::OnClickTier, 1);
    m_btnTierPrev->allowOnClickEventWhenDisabled = true;  // a click then says that this is the first tier
    BindControlEvent(m_btnSetGroup, &Me::OnClickEffects);
    BindControlEvent(m_btnProduct, &Me::OnClickMake);
    BindControlEvent(m_btnGotoShop, &Me::OnClickShop);
    ReceiveGameEvent(&Me::OnPieces);
    ReceiveGameEvent(&Me::OnWorn);
}
void Workshop::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    // Whatever the player holds at opening counts as known. Without this, OnPieces could take an
    // old piece in an update for one just made.
    m_held.clear();
    for (const auto& [id, piece] : User::EquipInventoryContainer().Repository()) m_held.insert(id);
}
void Workshop::OnRefreshed(const Param& param, bool opening) {
    // Without a new parameter the choice is still the same, so the lists stay where the player
    // scrolled them.
    if (!opening && !param) return;
    m_sheetSetGroup->SetViewPositionToItemAt(
        m_sheetSetGroup->FindItemIndexByData<SetRow>([](const SetRow& row) { return row.isSelected; }));
    GoToPiece();
}
void Workshop::GoToPiece() {
    const int piece = pieces.sheet->FindItemIndexByData<PieceRow>([](const PieceRow& row) { return row.isSelected; });
    // Without a chosen piece the search gives a negative index, which becomes 0, the top of the
    // list.
    pieces.sheet->SetViewPositionToItemAt(std::max(piece, 0));
    ShowGuides();
}
void Workshop::OnClosed(bool) {
    Util::CloseToolTip();
}
std::string Workshop::MainTitle() const {
    return Util::Text("BASE_UI_WORKSHOP_DETAIL_DESC_26");
}

// Sets, tiers and pieces to choose from

static std::vector<std::int64_t> Sets() {
    // Each set is compared only with the one added last, so this relies on the entries of a set
    // lying side by side: 1, 1, 2 gives 1, 2, but 1, 2, 1 would list 1 twice.
    std::vector<std::int64_t> sets;
    for (const auto& [tier, isSpecial] : COMMON_ITEM_CRAFT_INFO::Instance().GetdicSetGroupExistData())
        if (sets.empty() || sets.back() != tier.SetGroup) sets.push_back(tier.SetGroup);
    return sets;
}
// Of two tiers with the same number, the special one comes first.
static std::vector<Workshop::Tier> TiersOf(std::int64_t set) {
    std::vector<Workshop::Tier> tiers;
    for (const auto& [tier, isSpecial] : COMMON_ITEM_CRAFT_INFO::Instance().GetdicSetGroupExistData())
        if (tier.SetGroup == set) tiers.push_back({tier.Tier, isSpecial});
    // The second half of the key is false for a special tier, and false sorts before true: 2,
    // special 2, 1 becomes 1, special 2, 2. OnClickTier steps through this order, and ShowSets
    // takes its ends as the first and last tier.
    std::ranges::sort(tiers, {}, [](const auto& tier) { return std::pair(tier.number, !tier.isSpecial); });
    return tiers;
}
static std::vector<const EquipmentRow*> PiecesOf(std::int64_t set, const Workshop::Tier& tier) {
    const auto found =
        COMMON_ITEM_EQUIP_INFO::Instance().GetCommanderEquipListBySetGroup(set, tier.number, tier.isSpecial);
    std::vector<const EquipmentRow*> pieces(found.begin(), found.end());
    // The sort is stable, so pieces that share a place keep the order of the table, and Kind takes
    // the first of them.
    std::ranges::stable_sort(pieces, {}, [](const EquipmentRow* piece) { return piece->Pos; });
    return pieces;
}
template <class T>
static bool Contains(const std::vector<T>& all, const T& one) {
    return std::ranges::find(all, one) != all.end();
}
// An exact match wins; otherwise the smallest difference in number does. On a tie min_element
// keeps the first, which is the lower tier in the sorted list: wanted 2 among 1 and 3 gives 1. A
// wanted special 3 becomes the ordinary 3 if the set has no special one. Without tiers the result
// is the default Tier, which stands for none.
static Workshop::Tier NearestTier(const std::vector<Workshop::Tier>& tiers, const Workshop::Tier& wanted) {
    if (tiers.empty() || Contains(tiers, wanted)) return tiers.empty() ? Workshop::Tier() : wanted;
    return *std::ranges::min_element(tiers, {},
                                     [&](const Workshop::Tier& tier) { return std::abs(tier.number - wanted.number); });
}

static Workshop::PARAM MadeLast() {
    const std::int64_t kind = LocalData::SaveEquipmentProductionKind;
    const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, 0);
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, 0);
    // A saved kind that the table doesn't know gives an empty PARAM, and Begin then falls back to
    // the first set, tier and piece.
    if (!row) return {};
    return {.set = row->SetGroup, .tier = {row->Tier, look && look->IsSpecialEquip == 1}, .place = row->Pos};
}

// Fills in what the opener left out, as in the piece that the player made last. A place for which the set has no piece
// isn't replaced: then no piece is chosen.
void Workshop::Begin() {
    const std::vector<std::int64_t> sets = Sets();
    // A set that came without a tier gets one from FindCraftableTier. If that finds none, the set
    // and the place are dropped as well, and the steps below act as if the window had been opened
    // without a parameter.
    if (m_param.set != 0 && m_param.tier == Tier()) {
        const auto tier = FindCraftableTier(m_param.set, m_param.place);
        m_param = tier ? PARAM{m_param.set, {*tier}, m_param.place} : PARAM();
    }
    const PARAM last = MadeLast();
    // Set, tier and place are settled in this order, because the tiers depend on the set and the
    // pieces on both. A missing set is filled in, but one that was asked for and isn't on the list
    // becomes 0 and isn't swapped for another.
    if (m_param.set == 0) {
        m_param.set = Contains(sets, last.set) ? last.set : sets.empty() ? 0 : sets.front();
    } else if (!Contains(sets, m_param.set)) {
        m_param.set = 0;
    }
    const std::vector<Tier> tiers = TiersOf(m_param.set);
    // A tier that was asked for may move to the nearest one. A missing tier follows the piece made
    // last, even if that was of another set, as long as this set has the same tier; otherwise it
    // is the lowest.
    if (m_param.tier != Tier()) {
        m_param.tier = NearestTier(tiers, m_param.tier);
    } else {
        m_param.tier = Contains(tiers, last.tier) ? last.tier : tiers.empty() ? Tier() : tiers.front();
    }
    const std::vector<const EquipmentRow*> found = PiecesOf(m_param.set, m_param.tier);
    const auto has = [&](std::int64_t place) { return std::ranges::count(found, place, &EquipmentRow::Pos) > 0; };
    if (m_param.place == 0) {
        m_param.place = has(last.place) ? last.place : found.empty() ? 0 : found.front()->Pos;
    } else if (!has(m_param.place)) {
        m_param.place = 0;
    }
}
void Workshop::Choose(std::int64_t set, const Tier& tier) {
    const std::vector<const EquipmentRow*> found = PiecesOf(set, tier);
    // This sets the place back to 0, so a tier without pieces leaves none chosen.
    m_param = {.set = set, .tier = tier};
    if (!found.empty()) m_param.place = found.front()->Pos;
    // Assigning m_param draws nothing by itself. GoToPiece comes last because it searches the rows
    // that ShowPieces has filled, and its guides read the new m_craft.
    ShowSets();
    ShowPiece();
    ShowPieces();
    GoToPiece();
}
std::int64_t Workshop::Kind() const {
    const std::vector<const EquipmentRow*> found = PiecesOf(m_param.set, m_param.tier);
    const auto piece = std::ranges::find(found, m_param.place, &EquipmentRow::Pos);
    return piece == found.end() ? 0 : (*piece)->KIND;
}

// Sets and their tiers

void Workshop::ShowSets() {
    const std::vector<Tier> tiers = TiersOf(m_param.set);
    std::vector<SetRow> rows;
    for (const std::int64_t set : Sets()) {
        const auto* const row = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(set);
        rows.push_back({{ObjID(EnumCategory::Equipment, set)},
                        set,
                        row ? Util::Text(row->Name) : std::string(),
                        set == m_param.set});
    }
    m_sheetSetGroup->ShowItems<SetBlock>(std::move(rows), &SetRow::set);
    const auto* const set = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetDEFAULT(m_param.set, m_param.tier.number);
    m_lblItemSetGroupName->text = Util::GetEquipmentSetBuffName(m_param.set, m_param.tier.number);
    m_lblSetGroupDetailText->text = set ? Util::Text(set->Desc) : "";
    Show(m_btnTierPrev, !tiers.empty());
    // The two ends differ: at the first tier the button stays visible but looks disabled and still
    // takes the click for the notice, while at the last tier the next button is hidden.
    SetUsable(m_btnTierPrev, !tiers.empty() && m_param.tier != tiers.front());
    Show(m_btnTierNext, !tiers.empty() && m_param.tier != tiers.back());
}
void Workshop::SetBlock::OnUpdatedBlock(const SetRow& row) {
    m_lblSetGroupName->text = row.name;
    m_goSelected->setActive(row.isSelected);
    m_goLocked->setActive(false);  // the set's requirements are listed above its pieces instead
    // The button states serve as looks here: Normal for the chosen set, Disabled for the others.
    m_btnBlockSelf->setState(row.isSelected ? ButtonState::Normal : ButtonState::Disabled, true);
}
void Workshop::OnClickSet(SetRow& row) {
    // Choosing the same set again would move the choice back to its first piece.
    if (row.set == m_param.set) return;
    Choose(row.set, NearestTier(TiersOf(row.set), m_param.tier));
}
void Workshop::OnClickTier(int step) {
    const std::vector<Tier> tiers = TiersOf(m_param.set);
    // With tiers 1, 2, 3 and tier 2 chosen, a step of 1 gives index 2, which is tier 3. At tier 1,
    // a step of -1 gives -1, which fails the range check and leads to the notice.
    const auto next = std::ranges::find(tiers, m_param.tier) - tiers.begin() + step;
    if (next >= 0 && next < std::ssize(tiers)) {
        return Choose(m_param.set, tiers[static_cast<std::size_t>(next)]);
    }
    const auto* const set = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(m_param.set);
    if (step < 0 && set) {
        ToastMessage::Show(
            Util::TextFormat("COMMON_MIN_EQUIP_SET_TIER_NOTICE", Util::Text(set->Name), m_param.tier.number));
    }
}
void Workshop::OnClickEffects() {
    Open<GUI_EquipmentSetEffectPopup>({.SetGroup = m_param.set, .Tier = m_param.tier.number});
}

// Pieces

// Shows the levels that the made piece can get, with their chances and effects.
void Workshop::ShowPiece() {
    const std::int64_t kind = Kind();
    const EquipmentLevels levels(kind);
    levels.ShowNames(m_arrTierName, m_arrTierBar);
    levels.ShowRates(m_arrTierRate);
    OptionsByLevel options;
    for (const auto& row : COMMON_ITEM_EQUIP_INFO::Instance().GetCollectTABLE(kind)) {
        const std::string title =
            Util::TextFormat("EQUIPMENT_COMMAMDER_TIER_TITLE", Util::MakeEquipmentLVText(row.LV, false));
        options[row.LV] = {Util::MakeColoredBBCodeText(title, Util::GetEquipmentTierColor(static_cast<int>(row.LV))),
                           Util::GetSkillText(row.Skills)};
    }
    ShowOptions(*m_sheetTierOptions, options);
    // The list may still be scrolled down from the piece shown before.
    m_sheetTierOptions->SetViewPositionToItemAt(0);
}

// A special piece goes by its own name, any other by its tier and level. If a table row is missing
// the result is empty, and ShowPieces then uses the same text as for a place where nothing is
// worn.
static std::string NameOfWorn(const EquipmentSlotObj& worn) {
    const auto& looks = CLIENT_ITEM_EQUIP_INFO::Instance();
    const auto kind = static_cast<std::int64_t>(worn.MyObjID.KIND());
    const auto* const look = looks.GetTABLE(kind, 0);
    if (look && look->IsSpecialEquip == 1) return Util::GetEquipmentName(kind);
    const auto* const tier = looks.GetCOMMANDERTIER(worn.Tier);
    const auto* const level = looks.GetCOMMANDERLV(worn.Level);
    return tier && level ? Util::Text(tier->Name) + " " + Util::Text(level->Name) : "";
}
void Workshop::ShowPieces() {
    // Has to come first, because the requirements and the two calls at the end read it. That way a
    // data event that redraws the pieces also renews the materials and buttons.
    m_craft = LookAtCraft(Kind());
    std::vector<std::variant<Need, PieceRow>> rows;  // the set's requirements come first
    if (!m_craft.IsSoldOnly()) {
        for (const ObjID& need : COMMON_ITEM_CRAFT_INFO::Instance().GetSetGroupRequirements(
                 m_param.set, m_param.tier.number, m_param.tier.isSpecial))
            rows.emplace_back(NeedOf(need));
    }
    for (const EquipmentRow* piece : PiecesOf(m_param.set, m_param.tier)) {
        const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetTABLE(piece->KIND, 0);
        // Looked up by place alone, so the worn piece may belong to another set or tier than the
        // one on the row.
        const auto worn = User::EquipmentSlotContainer().GetDataByPos(piece->Pos);
        const std::string name = worn ? NameOfWorn(*worn) : "";
        rows.emplace_back(PieceRow{
            .kind = piece->KIND,
            .place = piece->Pos,
            .level = COMMON_ITEM_EQUIP_INFO::Instance().TryGetMaxLevel(piece->KIND).value_or(-1),
            .name = look ? Util::Text(look->Name) : "",
            .worn = name.empty() ? Util::Text("COMMON_UI_TEXT_002") : Util::TextFormat("COMMON_UI_TEXT_001", name),
            .wornLevel = worn ? worn->Level : -1,
            .isSelected = piece->Pos == m_param.place});
    }
    // The sheet mixes two types of rows, so the key needs one form for each: the ID of a
    // requirement and the kind of a piece.
    const Overloaded key{[](const Need& need) { return need.id; }, [](const PieceRow& piece) { return piece.kind; }};
    pieces.sheet->ShowItems<NeedBlock, PieceBlock>(std::move(rows), key);
    ShowMaterials();
    ShowButtons();
}
void Workshop::PieceBlock::OnUpdatedBlock(const PieceRow& row) {
    (*m_ItemSlot)->MakeEquipment({.KIND = row.kind, .level = row.level});
    m_lblTitle->text = row.name;
    m_lblPossesion->text = row.worn;
    // Level -1 means that nothing is worn. Level 0 isn't below 0 and so still gets a tier color.
    m_lblPossesion->color = row.wornLevel < 0 ? Util::GetLabelColor(FONT_COLOR::GRAY_1)
                                              : Util::GetEquipmentTierColor(static_cast<int>(row.wornLevel));
    m_goSelected->setActive(row.isSelected);
}
void Workshop::OnClickPiece(PieceRow& row) {
    if (row.place == m_param.place) return;
    m_param.place = row.place;
    // Only the place has changed, so the list of sets isn't redrawn. GoToPiece is left out too,
    // which keeps the pieces from scrolling away under the click, and the guides are therefore
    // shown from here.
    ShowPiece();
    ShowPieces();
    ShowGuides();
}

// Materials and price

void Workshop::ShowMaterials() {
    std::vector<Material> rows;
    // A piece that is only sold has no materials to list; the sheet is emptied and
    // m_goIsImpossible is shown.
    if (!m_craft.IsSoldOnly()) {
        for (const ObjID& item : m_craft.materials)
            rows.push_back({item, User::InventoryContainer().GetItemCount(item.ContentID())});
    }
    Show(m_goIsImpossible, m_craft.IsSoldOnly());
    m_sheetMaterialList->ShowItems<MaterialBlock>(std::move(rows), [](const Material& row) { return row.item; });
}
// The count shows what is held against what is needed: 3 held of 5 needed is red, while 5 of 5 is
// white, since IsLacking asks for less than the need.
void Workshop::MaterialBlock::OnUpdatedBlock(const Material& material) {
    (*m_ItemSlot)->Make(material.item, {.count = 0});
    (*m_ItemSlot)
        ->SetCount(true, Util::WholeAmount(material.held) + "/" + Util::WholeAmount(material.item.Value1()),
                   material.IsLacking() ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1);
}
void Workshop::OnClickMaterial(Material& material) {
    const std::uint64_t item = material.item.ContentID();
    // An item that GUI_RewardGetInfoPopup can open for goes there; the others get a tooltip at
    // their block.
    if (GUI_RewardGetInfoPopup::CanOpen(item)) {
        SoundManager::Play_SFX(kClickSound);
        Open<GUI_RewardGetInfoPopup>({item, {PrefabID()}});
        return;
    }
    // There may be no block for the row, so the tooltip opens only if one was found.
    const SceneObject* const at = m_sheetMaterialList->FindBlockGameObjectAt(m_sheetMaterialList->GetIndexOf(material));
    Util::CloseToolTip();
    if (at) Util::OpenToolTip(material.item, *at, {.positionOffset = {110, 50}});
}

// A package on sale that contains equipment of this kind.
static Ptr<PackageShopData> FindOffer(std::int64_t kind) {
    for (const auto* package : Util::Find_Package_Included_Equip(kind)) {
        auto offer = PaymentManager::PackageShop().GetbyFirstItem(static_cast<std::uint64_t>(package->KIND));
        // Takes the first package that the shop offers and that isn't marked bBuyItem. Null tells
        // the callers that there is nothing to go to.
        if (offer && !offer->bBuyItem) return offer;
    }
    return nullptr;
}
void Workshop::ShowButtons() {
    const bool isSoldOnly = m_craft.IsSoldOnly();
    Show(m_btnProduct, !isSoldOnly);
    Show(m_btnGotoShop, isSoldOnly);
    SetUsable(m_btnGotoShop, isSoldOnly && FindOffer(Kind()));
    // The button stays usable when money is all that is missing, because OnClickMake then shows
    // the way to the resource.
    const bool isUsable = m_craft.CanBegin() || m_craft.LacksOnlyMoney();
    SetUsable(m_btnProduct, isUsable);
    m_lblProductText->text = Util::WholeAmount(m_craft.price.Value1());
    // Grey means that the piece can't be made, white that the price can be paid, and red that only
    // the money is missing.
    Util::LabelColorTo(m_lblProductText, !isUsable        ? FONT_COLOR::GRAY_1
                                         : m_craft.canPay ? FONT_COLOR::WHITE_1
                                                          : FONT_COLOR::RED_1);
    // An empty price names no resource to take an icon from, so the dollar stands in.
    Util::SetIcon(m_sprProductIcon,
                  m_craft.price.IsEmpty() ? ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar) : m_craft.price);
    Show(m_goProductEventPercent, !isSoldOnly && !m_craft.discount.empty());
    Show(m_goProductEventDiscountValue, !isSoldOnly && !m_craft.discount.empty());
    m_lblProductEventPercent->text = m_craft.discount;
    m_lblProductEventDiscountValue->text = Util::WholeAmount(m_craft.priceBeforeEvent);
}

// Tells every player when a piece can't be had at the moment, and beginners where missing materials come from.
void Workshop::ShowGuides() {
    const auto guide = [](std::string_view textKey, const SceneObject& at, float offset, float seconds) {
        Util::OpenToolTip("", Util::Text(textKey),
                          {.position = Vec2(at.position()),
                           .positionOffset = {0, offset},
                           .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT_REVERSE,
                           .isCloseImmediately = true,
                           .openTime = seconds});
    };
    // A tooltip that is still open may belong to the piece chosen before.
    Util::CloseToolTip();
    // This guide comes first and returns, so at most one guide is opened at a time.
    if (m_craft.IsSoldOnly() && !FindOffer(Kind()))
        return guide("BASE_BUILDING_WORKSHOP_SALES_GUIDE_02", m_btnGotoShop->object(), 30, 3);
    // The highest operation center decides who counts as a beginner: without one, or from the
    // limit level upward, no material guide appears.
    const auto center = User::BuildingContainer().GetBuildingHighest(eBuildingKind::OPERATIONCENTER);
    if (!center || center->BuildingLevel >= CLIENT_ITEM_EQUIP_INFO::CLINET_MATERIAL_LACK_TOOLTIP_CONDITION_LEVEL)
        return;
    // The guide needs the position of a block, and ShowMaterials may just have given the sheet new
    // rows, so the blocks are updated before one is searched for.
    m_sheetMaterialList->UpdateAllItems();
    // Picks the last lacking material. If none is lacking, no block is found for the index and no
    // guide opens.
    const int row = m_sheetMaterialList->FindLastItemIndexByData<Material>(
        [](const Material& material) { return material.IsLacking(); });
    const SceneObject* const at = m_sheetMaterialList->FindBlockGameObjectAt(row);
    if (at) guide("ITEM_MATERIAL_20011_DESC", *at, 35, 5);
}

void Workshop::OnClickMake() {
    // These two cases are the ones for which ShowButtons makes the button usable. Change them
    // together, or a usable button would do nothing when clicked.
    if (m_craft.CanBegin()) {
        AskOnce<proto::GS_CRAFT_ITEM_ACK>(SendHandle::SendGS_CRAFT_ITEM_REQ, static_cast<std::int32_t>(Kind()), 1,
                                          false);
    } else if (m_craft.LacksOnlyMoney()) {
        MessageBox::ShowGotoResourceRequirement<GUI_EquipmentLaboratoryWindow>(
            static_cast<EnumResourcePoint>(m_craft.price.KIND()), m_param);
    }
}
void Workshop::OnClickShop() {
    // The offer is looked up again, because it may have changed since the button was drawn.
    const auto offer = FindOffer(Kind());
    if (!offer || !OpenShop<GUI_ShopWindow>({.PackageKind = offer->PackageKind})) return;
    // The window enters the history only after the shop has opened; if that fails, it stays open
    // as it is. The current choice is stored with it.
    HistoryManager::Instance().Push_History<GUI_EquipmentLaboratoryWindow>(m_param);
    Close();
}

// The new piece may arrive some time after the request.
void Workshop::OnPieces(const DATA_BASE_INFO_EQUIPITEM& changed) {
    ObjID made;
    for (const auto& [id, isRemoved] : changed.updatedItemDic) {
        if (isRemoved) {
            // Forgetting a removed piece keeps m_held in line with the inventory.
            m_held.erase(id);
        } else if (m_held.insert(id).second && made.IsEmpty()) {
            made = id;
        }
    }
    if (made.IsEmpty()) return;
    // MadeLast reads this at the next opening to start from the same set, tier and place.
    LocalData::SaveEquipmentProductionKind = static_cast<int>(made.KIND());
    Open<GUI_EquipmentProductionInfo>({.piece = made, .isNew = true});
}
// When two pieces are swapped, the event may describe either of them. Both have the same place.
void Workshop::OnWorn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed) {
    // Only an event with a state other than NONE leads on to the commander's equipment page.
    if (changed.eStateEquip == DATA_BASE_INFO_EQUIPMENT_SLOT::State::NONE) return;
    LeaveFor("GUI_CommanderWindow", m_param,
             GUI_CommanderWindow::PARAM{.page = GUI_CommanderWindow::Page::Equipment,
                                        .putOn = CommanderEquipment::PutOn(changed)});
}

static const Named<GUI_EquipmentLaboratoryWindow> s_named;

}  // namespace game
