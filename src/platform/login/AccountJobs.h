// Questions to the login server about the account itself, with the message boxes that show the answers:
//     SingleJobManager::Instance().Execute<AuthLeaveCountJob>();
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

struct AuthLeaveCountJob final : SingleJob {  // tells how long a withdrawal takes, and asks whether to go on
    engine::Routine OnExecute(Ptr<JobParams>) override;
};
struct AuthLeaveReturnGameJob final : SingleJob {  // takes back a withdrawal
    engine::Routine OnExecute(Ptr<JobParams>) override;
};
struct AuthLinkAccountJob final : SingleJob {  // looks up the player of another account that linking has found
    engine::Routine OnExecute(Ptr<JobParams>) override;
};

}  // namespace game
