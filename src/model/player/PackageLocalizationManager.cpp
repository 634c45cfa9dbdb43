/*
 * Files the package names from the server under the package's kind, so that a name can be looked
 * up by kind alone.
 */
#include "model/player/PackageLocalizationManager.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_PACKAGE.h"

namespace game {
// The member bodies come from the .inl, and this instantiation generates them here for the other
// users of the container.
template class TDefaultObjContainer<PackageLocalizationManager, std::uint64_t, PackageLocalizationObj,
                                    DATA_BASE_INFO_PACKAGE_LOCALIZATION>;

void PackageLocalizationObj::SetData(const proto::INFO_PACKAGE_LOCALIZATION& record) {
    Take(PackageName, record.NameTitle());
}
std::uint64_t PackageLocalizationManager::ExportObjID(const proto::INFO_PACKAGE_LOCALIZATION& record) {
    return record.PackageKind();
}

}  // namespace game
