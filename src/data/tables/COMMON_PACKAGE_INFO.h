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

    // The resources, items and elements that a package gives in the end, with those of the packages inside.
    std::vector<ObjID> ExtractPackage(std::int64_t KIND) const;
    // What a package lists, whatever it is.
    std::vector<ObjID> ConvertToObjIDList(std::int64_t KIND) const;
    static ObjID ConvertToObjID(const ObjValue& content) {  // the chance to get it goes lost
        return ObjID(content.ContentID, content.GetObjValue(0), content.GetObjValue(1));
    }

    // Packages that show this equipment reward when the player looks into them.
    List<const tagTABLE*> GetIncluded_EquipRewardPackages(std::int64_t equipRewardKIND) const;
    // The level from which on an equipment is a great find in this package. The highest number when there is none.
    std::int64_t GetNoticeLimitLevel(std::int64_t KIND, std::uint64_t contentID) const;

private:
    void Open(std::int64_t KIND, std::vector<std::int64_t>& opened, std::vector<ObjID>& found) const;

    HashMap<std::int64_t, std::vector<const tagTABLE*>> m_packagesWith;  // by the kind of the equipment reward
};

}  // namespace game
