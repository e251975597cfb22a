#include "Tests/Support/SignedInTest.h"

#include "Programs/Support/QuickStart.h"

void SignedInTest::SignInAs(const std::string& lord)
{
    StartAs(lord);
    QuickStart(Server());
}
