// Tells whether anything is still on its way between the test's client and its servers, which run in the same process.
#pragma once

// Whether an end of a connection has yet to receive what the other end has sent, or that the other end has closed.
bool isAnythingOnItsWay();
