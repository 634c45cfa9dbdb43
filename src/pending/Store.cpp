#include "handlers/Store.h"

#include "pending/NotBuilt.h"

namespace game {

// Who builds the container of a record moves its line to handlers/Store.cpp.
#define STORE(record, container)                    \
    void Store(const proto::List<proto::record>&) { \
        NotBuilt(container);                        \
    }
STORE(INFO_MAIL, "MailContainer")

}  // namespace game
