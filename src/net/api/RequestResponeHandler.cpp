/*
 * Keeps the server's latest date together with the game clock's reading when it came.
 */
#include "net/api/RequestResponeHandler.h"
#include "engine/scene/World.h"
#include <curl/curl.h>

namespace game {

float RequestResponeHandler::CurrentTime = 0;
float RequestResponeHandler::OutTime = 180;
float RequestResponeHandler::ApiGetTime = 0;
DateTime RequestResponeHandler::ServerTime = DateTime::utcNow();

void RequestResponeHandler::OnGetTime() {
    // Reads CurrentTime when the task runs, not now.
    engine::World::get().post([] { ApiGetTime = CurrentTime; });
}

void RequestResponeHandler::SetTime(Text date) {
    ApiGetTime = CurrentTime;
    time_t seconds = curl_getdate(date.str().c_str(), nullptr);
    // For an unreadable date curl_getdate gives -1, and ServerTime stays.
    if (seconds > 0) ServerTime = DateTime::fromUnixSeconds(double(seconds));
}

}
