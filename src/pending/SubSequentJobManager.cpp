/*
 * Records pushed jobs by name without queueing them, so both questions are answered with false
 * even right after a push.
 */
#include "story/SubSequentJobManager.h"

#include "pending/NotBuilt.h"

namespace game {

bool SubSequentJobManager::IsCurrentJob(const std::type_info&) {
    NotBuilt("SubSequentJobManager::IsCurrentJob");
    return false;
}
bool SubSequentJobManager::HasJobType(const std::type_info&) {
    NotBuilt("SubSequentJobManager::HasJobType");
    return false;
}
void SubSequentJobManager::Push(const SubSequentJob_ShopFlashSale&) {
    // The five overloads log the same name, so the log shows the first push of the run and not
    // what kind of job it was.
    NotBuilt("SubSequentJobManager::Push");
}
void SubSequentJobManager::Push(const SubSequentJob_ShopToastMessage&) {
    NotBuilt("SubSequentJobManager::Push");
}
void SubSequentJobManager::Push(const SubSequentJob_RankUp&) {
    NotBuilt("SubSequentJobManager::Push");
}
void SubSequentJobManager::Push(const SubSequentJob_RecuitHero&) {
    NotBuilt("SubSequentJobManager::Push");
}
void SubSequentJobManager::Push(const SubSequentJob_Attendance&) {
    NotBuilt("SubSequentJobManager::Push");
}

}  // namespace game
