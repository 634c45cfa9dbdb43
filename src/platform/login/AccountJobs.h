// What the login server is asked about the account itself, with the boxes that tell the player of it:
//     SingleJobManager::Instance().Execute<AuthLeaveCountJob>();
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

struct AuthLeaveCountJob final : SingleJob {  // how long a withdrawal takes, before the player decides on it
    engine::Routine OnExecute(Ptr<JobParams>) override;
};
struct AuthLeaveReturnGameJob final : SingleJob {  // he stays after all
    engine::Routine OnExecute(Ptr<JobParams>) override;
};
struct AuthLinkAccountJob final : SingleJob {  // who plays with the account that he found when he linked his own
    engine::Routine OnExecute(Ptr<JobParams>) override;
};

}  // namespace game
