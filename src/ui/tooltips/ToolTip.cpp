/*
 * Finds the texts of a reward and opens what explains it: a tool tip, a list of contents or the
 * equipment popup. GetItemNameAndDesc picks the table by the reward's category and returns texts,
 * contents and a preview type. The OpenToolTip overload for rewards chooses the window by that
 * type; the overload for plain texts chooses the side and the template, and the hint, shop and
 * simple variants lead to it. Closing works on all open tool tips of the scene, including those
 * for skills.
 */
#include "ui/tooltips/ToolTip.h"

#include <cmath>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ACCELERATOR_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

using Util::tooltipData;

// The texts for each kind of content

static tooltipData Texts(std::string_view titleKey, std::string_view descKey) {
    return {.szTitle = Util::Text(titleKey), .szDesc = Util::Text(descKey)};
}

// Appends to the list without clearing it, so ItemData can gather the choices of several groups
// into one.
static void AddSelectable(std::vector<ObjID>& list, std::int64_t kind) {
    for (const auto& choice : COMMON_SELECTREWARD_INFO::Instance().GetTABLE(kind)) {
        list.insert(list.end(), choice.Properties.begin(), choice.Properties.end());
    }
}

// Kinds 13000 to 13999 have texts with a place for the season number, which is looked up by the
// resource kind. If no season uses the kind, both texts stay empty; if several do, the last one
// counts.
static tooltipData ResourceData(const CLIENT_RESOURCE_INFO::tagTABLE& row) {
    constexpr std::int64_t kFirstOfPasses = 13000, kLastOfPasses = 13999;
    if (row.KIND < kFirstOfPasses || row.KIND > kLastOfPasses) return Texts(row.Name, row.NameDesc);
    tooltipData data;
    for (const auto& season : COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO()) {
        if (season.ResourceKIND != static_cast<std::uint64_t>(row.KIND)) continue;
        data.szTitle = Util::TextFormat(row.Name, season.SEASON);
        data.szDesc = Util::TextFormat(row.NameDesc, season.SEASON);
    }
    return data;
}

static tooltipData ItemData(const COMMON_ITEM_INFO::tagTABLE& row) {
    tooltipData data = Texts(row.Name, row.NameDesc);
    data.ePreviewType = static_cast<eRewardPreviewType>(row.RewardPreviewType);
    if (row.Type == EnumItemType::SEASONPASS) {
        const std::int64_t season = SeasonPassHistoryContainer::Get_TargetSeasonToItem(row);
        data.szTitle = Util::TextFormat(row.Name, season);
        data.szDesc = Util::TextFormat(row.NameDesc, season);
    } else if (row.Type == EnumItemType::SELECTREWARD) {
        // The properties of such an item name groups, so the list shows the choices within each
        // group instead of the groups themselves.
        for (const ObjID& group : row.Properties) {
            AddSelectable(data.pRewardList, static_cast<std::int64_t>(group.KIND()));
        }
    } else {
        data.pRewardList.assign(row.Properties.begin(), row.Properties.end());
    }
    return data;
}

static tooltipData PackageData(const COMMON_PACKAGE_INFO::tagTABLE& row) {
    tooltipData data = Texts(row.Name, row.NameDesc);
    data.ePreviewType = static_cast<eRewardPreviewType>(row.RewardPreviewType);
    data.pRewardList = COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(row.KIND);
    return data;
}

// For rows that have only a name and a description to offer: the reward list stays empty and the
// preview type keeps its default.
template <class Row>
static std::optional<tooltipData> Plain(const Row* row) {
    return row ? std::optional(Texts(row->Name, row->NameDesc)) : std::nullopt;
}

// An empty result means that the category isn't handled or that its table has no row for the kind.
// Callers must check it before they use the texts.
std::optional<tooltipData> Util::GetItemNameAndDesc(const ObjID& reward) {
    const auto kind = static_cast<std::int64_t>(reward.KIND());
    switch (reward.Category()) {
        case EnumCategory::Resource:
            if (const auto* row = CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind)) return ResourceData(*row);
            return std::nullopt;
        case EnumCategory::Item:
            if (const auto* row = COMMON_ITEM_INFO::Instance().GetTABLE(kind)) return ItemData(*row);
            return std::nullopt;
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
            if (const auto* row = COMMON_PACKAGE_INFO::Instance().GetTABLE(kind)) return PackageData(*row);
            return std::nullopt;
        case EnumCategory::Treasure:
        case EnumCategory::Element:
            return Plain(COMMON_TREASURE_INFO::Instance().GetDEFAULT(kind));
        case EnumCategory::Accelerator:
            return Plain(CLIENT_ACCELERATOR_INFO::Instance().GetTABLE(kind));
        case EnumCategory::IsleResource:
            // The row depends on the kind and on Value1 together, so the id must carry both.
            if (const auto* row = COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, reward.Value1())) {
                return Texts(row->Name, row->FIELDRESOURCE_INSTRUCTION);
            }
            return std::nullopt;
        case EnumCategory::SelectReward:
            if (const auto* row = COMMON_SELECTREWARD_INFO::Instance().GetDEFAULT(kind)) {
                tooltipData data = Texts(row->TitleText, row->Desc);
                // The preview type is set here, not read from the row, so these rewards open as a
                // list. A group without choices counts as having no text, since that list would be
                // empty.
                data.ePreviewType = eRewardPreviewType::Random;
                AddSelectable(data.pRewardList, kind);
                if (!data.pRewardList.empty()) return data;
            }
            return std::nullopt;
        default:
            return std::nullopt;
    }
}

// Opening

GUI_ToolTip* Util::OpenHint(const std::string& text, const SceneObject& at, float seconds) {
    // DOWN_ONLY_CONTENT comes after NORMAL in the enum, so OpenToolTip keeps this direction on
    // both sides of the screen without directionForce.
    const Vec3 place = at.position();
    return OpenToolTip("", text,
                       {.position = {place.x, place.y},
                        .direction = TIP_DIRECTION::DOWN_ONLY_CONTENT,
                        .isCloseImmediately = true,
                        .openTime = seconds});
}
GUI_ToolTip* Util::OpenToolTip(const std::string& title, const std::string& desc, const ToolTipPlace& place) {
    using enum TIP_DIRECTION;
    GUIScene* scene = GUIScene::Instance();
    if (!scene) return nullptr;
    TIP_DIRECTION direction = place.direction;
    // The sign of the caller's x offset is dropped; the side chosen below decides it.
    Vec2 offset{std::abs(place.positionOffset.x), place.positionOffset.y};
    // The comparison relies on the enum's order: only LEFT, RIGHT, DOWN and NORMAL adapt to the
    // side, and the later ones are used as given.
    if (!place.directionForce && direction <= NORMAL) {
        const bool onTheLeft = place.position.x <= 0, beside = direction == LEFT || direction == RIGHT;
        // For RIGHT with an x offset of 30, a place at x = -3 gives LEFT and +30, and one at x = 3
        // gives RIGHT and -30. NORMAL and DOWN turn into each other in the same way. The middle, x
        // = 0, counts as left.
        direction = onTheLeft ? (beside ? LEFT : NORMAL) : (beside ? RIGHT : DOWN);
        if (!onTheLeft) offset.x = -offset.x;
    }
    const std::string_view id = GUI_ToolTip::GetToolTipPrefabName(direction);
    for (GUIDisplayBase* other : scene->Displays()) {
        // The cast also matches skill tool tips, as their class derives from this one, so they
        // close too when a plain tool tip opens.
        if (dynamic_cast<GUI_ToolTip*>(other) && other->PrefabID() != id) other->Close();
    }
    GUI_ToolTip::PARAM param{.title = title, .contents = desc, .position = place.position, .positionOffset = offset};
    param.isCloseImmediately = place.isCloseImmediately;
    param.OpenTime = place.openTime;
    return dynamic_cast<GUI_ToolTip*>(scene->OpenDisplay(id, param));
}

void Util::OpenToolTip(const ObjID& reward, const ToolTipPlace& place, std::function<void()> closed) {
    // The sound comes first, so it is heard even if the reward has no text and nothing opens.
    SoundManager::Play_SFX(kClickSound);
    const auto data = GetItemNameAndDesc(reward);
    if (!data || data->isTitleORDescisEmpty()) return;
    // Captures by reference, which holds because it is called only within this function. `closed`
    // goes to the list alone; a plain tool tip or the equipment popup doesn't call it.
    const auto showList = [&](std::string subtitle) {
        if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_ItemListBasicPopup>();
        Open<GUI_ItemListBasicPopup>({.m_ItemIDList = data->pRewardList,
                                      .m_Title = data->szTitle,
                                      .m_SubTitle = std::move(subtitle),
                                      .m_OKCallBack = closed,
                                      .m_SortType = data->ePreviewType});
    };
    switch (data->ePreviewType) {
        case eRewardPreviewType::Tooltip:
            // A tool tip that stays until a touch is not replaced by this one.
            if (!GUI_ToolTip::IsKeeping()) OpenToolTip(data->szTitle, data->szDesc, place);
            break;
        case eRewardPreviewType::List:
            showList(Text("COMMON_REWARD_LIST_POPUP_VIEW"));
            break;
        case eRewardPreviewType::Random:
        case eRewardPreviewType::Equipment_TirePreview: {
            // For a season pass item the description follows the subtitle on a line of its own, as
            // the list has no other place for it here.
            const bool ofPass = COMMON_PASS_SEASON_REWARD_INFO::Instance().isSeasonPassPackageTypeItem(reward);
            showList(Text("COMMON_SELECT_REWARD_LIST_POPUP_VIEW") + (ofPass ? "\n" + data->szDesc : std::string()));
            break;
        }
        case eRewardPreviewType::Equipment_dafaultInfo: {
            // The first entry of the contents stands for the whole reward; without contents the
            // reward's own kind is looked up.
            const ObjID shown = data->pRewardList.empty() ? reward : data->pRewardList.front();
            const auto* const row =
                COMMON_EQUIPMENT_REAWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(shown.KIND()));
            if (!row) return;
            Open<GUI_EquipmentInfoPopup>({.pieces = {{ObjID(EnumCategory::Equipment, row->equipmentKIND), row->LV}}});
            break;
        }
    }
}
void Util::OpenToolTip(const ObjID& reward, const SceneObject& at, ToolTipPlace place) {
    place.position = Vec2(at.position());
    OpenToolTip(reward, place);
}

void Util::OpenShopToolTip(const ObjID& reward, const SceneObject& at) {
    OpenToolTip(reward, at, {.direction = TIP_DIRECTION::RIGHT});
    const GUIScene* scene = GUIScene::Instance();
    // The overload for rewards returns nothing, so the tool tip has to be found through the scene.
    GUI_ToolTip* tip =
        scene ? scene->FindDisplay<GUI_ToolTip>([](const GUI_ToolTip& t) { return t.IsOpened(); }) : nullptr;
    // The shift follows the side that OpenToolTip chose: at x = 120 it moves 30 to the left and 40
    // up, at x = -120 it moves 30 to the right and 40 up.
    if (tip) tip->object().localPosition += Vec3(at.position().x <= 0 ? 30 : -30, 40, 0);
}

// Ignores the preview type, so a reward that would open a list elsewhere still shows only its
// title and description here.
void Util::OpenSimpleTooptlp(const ObjID& reward, const SceneObject& slot) {
    SoundManager::Play_SFX(kClickSound);
    const auto data = GetItemNameAndDesc(reward);
    if (data && !data->isTitleORDescisEmpty())
        OpenToolTip(data->szTitle, data->szDesc, {.position = Vec2(slot.position()), .positionOffset = {0, 30}});
}

static void EndToolTips(bool destroy) {
    GUIScene* scene = GUIScene::Instance();
    // Without a scene the loop runs over an empty list, so `scene` is not used inside it. The loop
    // has a vector of its own, which closing and destroying displays doesn't change.
    for (GUIDisplayBase* display : scene ? scene->Displays() : std::vector<GUIDisplayBase*>()) {
        // Tool tips that are already closed are skipped, so with `destroy` set they remain in the
        // scene.
        if (!dynamic_cast<GUI_ToolTip*>(display) || !display->IsOpened()) continue;
        display->Close();
        if (destroy) scene->DestroyDisplay(display);
    }
}
void Util::CloseToolTip() {
    EndToolTips(false);
}
void Util::DestoryToolTip() {
    EndToolTips(true);
}

}  // namespace game
