// The names of the shop's packages in the player's language, for windows outside the shop.
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_PACKAGE_LOCALIZATION;
}

struct PackageLocalizationObj {
    explicit PackageLocalizationObj(std::uint64_t kind) : MyObjID(kind) {}
    void SetData(const proto::INFO_PACKAGE_LOCALIZATION& record);

    const std::uint64_t MyObjID;  // the package's kind
    std::string PackageName;
};

struct DATA_BASE_INFO_PACKAGE_LOCALIZATION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PACKAGE_LOCALIZATION;
};

class PackageLocalizationManager final : public TContentContainer<PackageLocalizationManager, PackageLocalizationObj,
                                                                  DATA_BASE_INFO_PACKAGE_LOCALIZATION> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_PACKAGE_LOCALIZATION& record);
};

}  // namespace game
