/*
 * Answers what a package holds and which packages hold an equipment reward. PostLoad builds the
 * index that GetIncluded_EquipRewardPackages reads, so it has to run first. ExtractPackage hands
 * two empty lists to Open, which calls itself for inner packages, while ConvertToObjIDList stays
 * on the top level.
 */
#include "data/tables/COMMON_PACKAGE_INFO.h"

#include <algorithm>
#include <limits>

#include "core/QDebug.h"

namespace game {

using Package = COMMON_PACKAGE_INFO::tagTABLE;

static std::int64_t KindOf(const ObjValue& content) {
    return static_cast<std::int64_t>(ObjID::GetKIND(content.ContentID));
}

bool COMMON_PACKAGE_INFO::PostLoad() {
    m_packagesWith.clear();
    for (const Package& package : GetTABLE()) {
        const auto preview = static_cast<eRewardPreviewType>(package.RewardPreviewType);
        if (preview != eRewardPreviewType::Equipment_TirePreview &&
            preview != eRewardPreviewType::Equipment_dafaultInfo) {
            continue;
        }
        for (const ObjValue& content : package.Properties) {
            if (ObjID::GetCategory(content.ContentID) != EnumCategory::EquipmentReward) continue;
            // The index keeps pointers to the table's rows, so these mustn't move or go away while
            // it is in use. A package that lists a reward twice is entered twice.
            m_packagesWith[KindOf(content)].push_back(&package);
        }
    }
    return true;
}

// `opened` lists the packages that are being opened, from the outermost one inwards.
void COMMON_PACKAGE_INFO::Open(std::int64_t KIND, std::vector<std::int64_t>& opened, std::vector<ObjID>& found) const {
    const Package* const package = GetTABLE(KIND);
    if (!package) return;
    // Only the packages on the current path are checked, so one package may stand twice side by
    // side and is then read both times. If 1 holds 2 and 2 holds 1, the second visit to 1 is
    // logged and skipped, and the rest of 2 is still read.
    if (std::ranges::find(opened, KIND) != opened.end()) {
        QDebug::LogError("Package {0} contains itself.", KIND);
        return;
    }
    opened.push_back(KIND);
    for (const ObjValue& content : package->Properties) {
        switch (ObjID::GetCategory(content.ContentID)) {
            case EnumCategory::Resource:
            case EnumCategory::Item:
            case EnumCategory::Element:
                found.push_back(ConvertToObjID(content));
                break;
            case EnumCategory::Package:
                Open(KindOf(content), opened, found);
                break;
            default:
                break;
        }
    }
    // Takes the package off the path again; otherwise its next appearance elsewhere would pass for
    // a cycle.
    opened.pop_back();
}

std::vector<ObjID> COMMON_PACKAGE_INFO::ExtractPackage(std::int64_t KIND) const {
    std::vector<std::int64_t> opened;
    std::vector<ObjID> found;
    Open(KIND, opened, found);
    return found;
}

std::vector<ObjID> COMMON_PACKAGE_INFO::ConvertToObjIDList(std::int64_t KIND) const {
    std::vector<ObjID> contents;
    if (const Package* const package = GetTABLE(KIND)) {
        for (const ObjValue& content : package->Properties) contents.push_back(ConvertToObjID(content));
    }
    return contents;
}

List<const Package*> COMMON_PACKAGE_INFO::GetIncluded_EquipRewardPackages(std::int64_t equipRewardKIND) const {
    const auto found = m_packagesWith.find(equipRewardKIND);
    return found == m_packagesWith.end() ? List<const Package*>() : found->second;
}

std::int64_t COMMON_PACKAGE_INFO::GetNoticeLimitLevel(std::int64_t KIND, std::uint64_t contentID) const {
    constexpr std::int64_t kNever = std::numeric_limits<std::int32_t>::max();
    const Package* const package = GetTABLE(KIND);
    if (!package) return kNever;
    // Only the content id is compared; the level is the second value of the first matching entry.
    const auto notice = std::ranges::find(package->NoticeObjIDs, contentID, &ObjID::ContentID);
    return notice == package->NoticeObjIDs.end() ? kNever : notice->Value2();
}

}  // namespace game
