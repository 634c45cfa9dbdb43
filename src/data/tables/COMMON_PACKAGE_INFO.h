// Packages: bundles of contents that players get, buy or open as one thing. One can hold others.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "core/content/ObjValue.h"
#include "data/tables/base/COMMON_PACKAGE_INFO.h"

namespace game {

class COMMON_PACKAGE_INFO final : public gen::COMMON_PACKAGE_INFO {
public:
    static EnumCategory GetCategory() { return EnumCategory::Package; }

    bool PostLoad() override;

    // All resources, items and elements in a package, including those in packages inside it.
    std::vector<ObjID> ExtractPackage(std::int64_t KIND) const;
    // What the package itself lists, of any category.
    std::vector<ObjID> ConvertToObjIDList(std::int64_t KIND) const;
    static ObjID ConvertToObjID(const ObjValue& content) {  // loses the chance to get it
        return ObjID(content.ContentID, content.GetObjValue(0), content.GetObjValue(1));
    }

    // Packages whose preview shows this equipment reward.
    List<const tagTABLE*> GetIncluded_EquipRewardPackages(std::int64_t equipRewardKIND) const;
    // The level from which a piece of equipment is a great find in this package; the highest number if it never is.
    std::int64_t GetNoticeLimitLevel(std::int64_t KIND, std::uint64_t contentID) const;

private:
    void Open(std::int64_t KIND, std::vector<std::int64_t>& opened, std::vector<ObjID>& found) const;

    HashMap<std::int64_t, std::vector<const tagTABLE*>> m_packagesWith;  // by the kind of the equipment reward
};

}  // namespace game
