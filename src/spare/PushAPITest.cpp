/*
 * Registration resolves at once, so code that waits for it goes on as after a success. The delay
 * of a notification is logged, but starts no timer.
 */
#include "spare/PushAPITest.h"

#include "core/Deferred.h"

namespace spare {

Promise<> PushAPITest::register_()
{
    log<PushAPITest>().info("register:", TEST_TOKEN);
    return resolvedWith();
}

void PushAPITest::sendLocalNotification(int id, const std::string& title, const std::string& message, Millis delay)
{
    log<PushAPITest>().info("sendLocalNotification:", id, title, message, delay.count());
}

void PushAPITest::cancelLocalNotification(int id) { log<PushAPITest>().info("cancelLocalNotification:", id); }

}
