#include "server/GameServer.h"
#include "codec/Checksum.h"
#include "config/content/DataFiles.h"
#include "config/model/Battle.h"
#include "config/model/Connection.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Regions.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "config/rules/NamedBattle.h"
#include "core/Gzip.h"
#include "server/Veteran.h"
#include "server/Week.h"
#include <arpa/inet.h>
#include <cstdio>
#include <sstream>

namespace server {

constexpr const char *Shared = "shared_data.bytes", *Battle = "battle_data.bytes",
                     *Manifest = "meta_collection.bytes";

// A build may write new ones while the server runs: games get those by which it takes its prices.
template <class T>
static Ref<T> dataFile(const std::filesystem::path& folder, const char* name, Files& files) {
    auto bytes = files.read(name);
    std::string file = folder / name;
    if (!bytes) throw std::runtime_error(file + " is missing: tools/build playable makes it");
    files.replace(name, *bytes);
    try {
        if (!bytes->empty() && codec::isWhole(*bytes)) return codec::decode<T>(*bytes);
    } catch (const codec::Failure&) {
    }
    throw std::runtime_error(file + " is damaged: tools/build playable makes it again");
}

// The game comes with a copy of the configuration, and fetches this one only under another version.
static void switchOffTutorial(GameConfig& config, const Ref<MetaFileCollection>& manifest, Files& files) {
    config.FeatureConfig->NotUseTutorial = true;
    find(manifest->MetaFiles, &MetaFile::Name, Shared)->Version = config.Version->Data ^= 2;
    manifest->Version = config.Version->Meta = config.Version->Meta + "0";
    files.replace(Shared, encodeDataFile(Ref(&config)));
    files.replace(Manifest, encodeManifest(manifest));
}

GameServer::GameServer(const Options& options) :
    options_(options), files_(options.content),
    config_(dataFile<GameConfig>(options.content, Shared, files_)), store_(options.accounts),
    random_(options.seed) {
    auto manifest = dataFile<MetaFileCollection>(options.content, Manifest, files_);
    if (options.skipsTutorial) switchOffTutorial(*config_, manifest, files_);
    config_->BattleConfig = dataFile<GameConfig>(options.content, Battle, files_)->BattleConfig;
    if (config_->Version) hub_.setDataVersion(config_->Version->Meta);
    addRoutes();
}

// The game asks for no ranges, and the library would copy the answer once for each.
static httplib::Server::HandlerResponse turnAwayOdd(const httplib::Request& request,
                                                    httplib::Response& response) {
    auto isOdd = [](auto& parameter) { return !isUtf8(parameter.second); };
    bool takesBody = request.method == "POST";
    if (request.ranges.size() > 1)
        response.status = 416;
    else if (!takesBody && request.method != "GET" && request.method != "HEAD")
        response.status = 405;
    else if (std::ranges::any_of(request.params, isOdd) || !isId(request.get_header_value("X-Request-Id")) ||
             request.is_multipart_form_data())
        response.status = 400;
    else if (request.has_header("Content-Encoding") && !request.path.starts_with("/api/"))
        response.status = 415;  // only there is it unpacked within bounds
    const_cast<httplib::Request&>(request).ranges.clear();
    if (response.status == -1) return httplib::Server::HandlerResponse::Unhandled;
    response.set_header("Connection", "close");  // its body is left unread
    return httplib::Server::HandlerResponse::Handled;
}

// The library bounds a body as it is sent; this bounds it as it is unpacked.
static httplib::Server::HandlerWithContentReader withBoundedBody(httplib::Server::Handler handler) {
    return [handler](const httplib::Request& request, httplib::Response& response,
                     const httplib::ContentReader& read) {
        auto& body = const_cast<httplib::Request&>(request).body;
        if (read([&](const char* bytes, size_t size) {
                return body.append(bytes, size).size() <= LargestBody;
            }))
            return handler(request, response);
        if (body.size() > LargestBody) response.status = 413;
        if (response.status == -1) response.status = 400;
        response.set_header("Connection", "close");
    };
}

void GameServer::addRoutes() {
    auto handle = [this](auto member) {
        return [this, member](const Request& request, Response& response) {
            (this->*member)(request, response);
        };
    };
    http_.set_pre_routing_handler(turnAwayOdd);
    http_.Get("/api/.*", handle(&GameServer::answer));
    http_.Post("/api/.*", withBoundedBody(handle(&GameServer::answer)));
    http_.Get(".*/android/([^/]+)", handle(&GameServer::giveFile));
    http_.Get("/country", handle(&GameServer::giveCountry));
    if (options_.takesTroubles) http_.Post("/control", handle(&GameServer::control));
    http_.set_exception_handler([](const Request& request, Response& response, std::exception_ptr failure) {
        response.status = 500;
        try {
            std::rethrow_exception(failure);
        } catch (const std::exception& e) {
            std::fprintf(stderr, "%s: %s\n", request.path.c_str(), e.what());
        }
    });
}

void GameServer::start() {
    port_ = http_.bindTo(options_.port);
    thread_ = std::thread([this] { http_.listen_after_bind(); });
    while (!http_.is_running()) std::this_thread::yield();
}

void GameServer::stop() {
    if (!thread_.joinable()) return;
    hub_.stop();
    http_.stop();
    closeConnections(0);
    thread_.join();
}

// ---- operations

static void setDate(httplib::Response& response, Trouble::Kind trouble) {
    if (trouble == Trouble::NoDate) return;
    response.set_header("Date", trouble == Trouble::BadDate ? "the day after" : httpDate(DateTime::utcNow()));
}

static void send(httplib::Response& response, const std::string& body, bool zipped) {
    if (zipped) response.set_header("Content-Encoding", "gzip");
    response.set_content(zipped ? core::gzip(body) : body, "application/octet-stream");
}

static std::string withoutData(const std::string& answer) {
    size_t data = answer.find("\"Data\":");
    return data == std::string::npos ? "null" : answer.substr(0, data) + "\"Data\":null}";
}

// "api/weapon/BuyWeapon/": BuyWeapon
static std::string operationOf(const std::string& path) {
    size_t end = path.ends_with('/') ? path.size() - 1 : path.size();
    size_t start = path.rfind('/', end - 1) + 1;
    return path.substr(start, end - start);
}

static void delay(const Trouble& trouble) {
    int slow = trouble.kind == Trouble::Slow ? trouble.value : 0;
    std::this_thread::sleep_for(std::chrono::milliseconds(trouble.milliseconds + slow));
}

static std::string answerWithout(const std::string& code) {
    return "{\"ReturnCode\":" + code + ",\"Message\":null,\"Data\":null}";
}

// Whoever adds an operation may forget its rule. Anybody can make up others, so the log names only a few,
// once each.
static void reportMissing(const std::string& path) {
    constexpr size_t Most = 20;
    static std::mutex lock;
    static std::set<std::string> named;
    auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '/'; };
    if (path.size() > LongestId || !std::ranges::all_of(path, isPlain)) return;
    std::lock_guard turn(lock);
    if (named.size() < Most && named.insert(path).second)
        std::fprintf(stderr, "There is no rule for %s\n", path.c_str());
}

void GameServer::answer(const Request& request, Response& response) {
    bool asksForToken = request.path == "/api/token/get";
    auto* rule = rules_.find(request.path.substr(1));
    if (!rule && !asksForToken) {
        response.status = 404;
        return reportMissing(request.path);
    }
    Trouble trouble = troubles.take(operationOf(request.path));
    delay(trouble);
    setDate(response, trouble.kind);
    bool zipped = rule && rule->row.zipsReply;
    switch (trouble.kind) {
    case Trouble::Empty:
        return;
    case Trouble::Status:
        response.status = trouble.value;
        return;
    case Trouble::Token:
        response.status = 401;
        return;
    case Trouble::CutBefore:
        return cut(request);
    case Trouble::Code:
        return send(response, answerWithout(std::to_string(trouble.value)), zipped);
    case Trouble::WrongShape:
        return send(response, answerWithout("\"two hundred\""), zipped);
    case Trouble::NotJson:
        return send(response, "<html>Busy</html>", zipped);
    case Trouble::Luck: {
        std::lock_guard turn(lock_);
        random_.seed(uint64_t(trouble.value));
        break;
    }
    default:
        break;
    }

    auto [body, isRefusal, status] = inTurn(rule, request);
    if (status != 200) {
        response.status = status;
        return;
    }
    if (trouble.kind == Trouble::CutAfter) return cut(request);
    send(response, trouble.kind == Trouble::NoData ? withoutData(body) : body,
         zipped && trouble.kind != Trouble::Plain);
}

// What comes with the time and not with a player, once a minute.
void GameServer::keepTime(DateTime now) {
    int64_t minute = now.ticks() / TimeSpan::Minute;
    if (std::exchange(minute_, minute) == minute) return;
    Database::Transaction transaction(store_.database);
    keepWeek(store_, *config_, now);
    transaction.commit();
}

// However late one of these orders arrives, it is refused, unless it has been carried out already.
static void giveUp(Store& store, const Text& player, const std::string& orders, DateTime now) {
    static const std::string refusal = answerWithout(std::to_string(int(ReturnCode::InternalServerError)));
    std::istringstream ids(orders);
    std::string id;
    for (int i = 0; i < MostGivenUp && ids >> id; ++i)
        if (isId(id)) store.keepAnswer(player, id, refusal, now);
}

static const Answer unknown{.status = 401};  // the token

// A player's calls wait for each other before they wait for those of others, and leave these as much time as
// they take: so even a large account on many lines holds nobody up for longer than one call. So do those of
// devices that have no account yet, since anybody can invent some. Without a rule it asks for a token.
Answer GameServer::inTurn(const Rules::Rule* rule, const Request& request) {
    using Clock = std::chrono::steady_clock;
    if (!rule && !std::ranges::all_of(request.params, [](auto& parameter) { return isId(parameter.second); }))
        return {.status = 400};
    std::optional<Store::Entry> entry;
    auto* own = between([&](Store& store, auto&) {
        if (!rule) {
            const auto device = request.get_param_value("deviceID");
            return &turns_[store.playersOf(device).empty() ? "new devices" : "device " + device];
        }
        if (rule->row.renewal == api::Token::None) return &turns_[rule->row.path];
        entry = store.entryOf(Store::tokenIn(request.get_header_value("Authorization")));
        return entry ? &turns_[entry->player.str()] : nullptr;
    });
    if (!own) return unknown;
    std::lock_guard ownTurn(own->lock);
    std::this_thread::sleep_until(own->next);
    std::lock_guard turn(lock_);
    const auto start = Clock::now();
    Answer answer = rule ? carryOut(*rule, request, entry) : newToken(request);
    const auto end = Clock::now();
    own->next = end + (end - start);
    return answer;
}

Answer GameServer::carryOut(const Rules::Rule& rule, const Request& request,
                            const std::optional<Store::Entry>& entry) {
    keepTime(DateTime::utcNow());
    Database::Transaction transaction(store_.database);
    Call call{.config = *config_,
              .store = store_,
              .files = files_,
              .random = random_,
              .now = DateTime::utcNow(),
              .user = options_.user,
              .password = options_.password,
              .hasRivals = options_.hasRivals,
              .isHurried = options_.takesTroubles,
              .hub = &hub_};
    if (request.has_header("X-Price"))
        call.named = std::strtoll(request.get_header_value("X-Price").c_str(), nullptr, 10);
    const Text sent = request.get_header_value("X-Request-Id");
    const Text id = sent.isEmpty() ? sent : sent + " " + rule.row.path;  // it may come for another operation
    if (entry) {
        if (auto before = store_.answered(entry->player, id)) return {*before};
        if (auto refusal = store_.answered(entry->player, sent)) return {*refusal, true};
        giveUp(store_, entry->player, request.get_header_value("X-Given-Up"), call.now);
        call.device = entry->device;
        try {
            call.who = store_.load(entry->player);
        } catch (const DamagedAccount& damage) {
            if (rule.row.isRaw) throw;  // bare bytes have no place for a code
            std::fprintf(stderr, "%s\n", damage.what());
            return {answerWithout(std::to_string(int(ReturnCode::AccountIsInvalid))), true};
        }
        if (!call.who) return unknown;
        refresh(*call.who, *config_, call.now);
        store_.deliver(*call.who);
    }
    int64_t changes = store_.database.changes();
    auto answer = rule.answer(call, request.body);
    if (answer.isRefusal) return answer;
    if (call.who && !store_.save(call.who))
        return {answerWithout(std::to_string(int(ReturnCode::AmountOutOfBounds))), true};
    // Asked again, the same request gets the same answer: a purchase never happens twice. What is no deal
    // may, and has the largest answers.
    if (call.who && !id.isEmpty() && rule.row.deal != api::Deal::None && store_.database.changes() > changes)
        store_.keepAnswer(call.info().AccountID, id, answer.body, call.now);
    transaction.commit();
    return answer;
}

// ---- tokens

// A token opens the account that was asked for, if it belongs to the device or to a sign-in that was sent;
// else that of the sign-in, else the device's first; one that is banned or damaged only when it was asked
// for, or when there is no other. A new device gets a new account.
Answer GameServer::newToken(const Request& request) {
    auto value = [&](const char* name) { return Text(request.get_param_value(name)); };
    Text device = value("deviceID"), wanted = value("accountID");
    if (device.isEmpty()) return {"\"\""};
    Database::Transaction transaction(store_.database);
    std::vector<Text> open;
    for (auto [kind, name] : {std::pair(ConnectSocialType::Facebook, "facebookID"),
                              std::pair(ConnectSocialType::Google, "googleID"),
                              std::pair(ConnectSocialType::GameCenter, "gameCenterID")})
        if (Text id = value(name); !id.isEmpty())
            if (Text player = store_.playerOf(kind, id); !player.isNull()) {
                open.push_back(player);
                store_.addDevice(device, player);  // from now on the device may choose it
            }
    for (auto& player : store_.playersOf(device)) open.push_back(player);
    if (open.empty()) {
        auto player = newPlayer(*config_, store_.newId(), device, DateTime::utcNow());
        if (prepare_) prepare_(*player);
        dealMainQuests(*player, *config_);  // so that the lessons count for them
        store_.save(player);
        store_.addDevice(device, player->info().AccountID);
        open.push_back(player->info().AccountID);
    }
    auto chosen = std::ranges::find(open, wanted);
    if (chosen == open.end() && open.size() > 1)  // only a choice needs all of an account to be read
        chosen = std::ranges::find_if(
            open, [&](auto& player) { return !store_.banOf({player}).first && store_.loadWhole(player); });
    if (chosen == open.end()) chosen = open.begin();
    Text token = store_.newToken({*chosen, device}, DateTime::utcNow());
    transaction.commit();
    return {codec::toJson(token)};
}

// ---- files, and the ways in which answers go wrong

void GameServer::giveCountry(const Request&, Response& response) {
    std::lock_guard turn(lock_);
    auto& connection = config_->ConnectionConfig;
    auto region = connection ? at(connection->ListRegion, 0) : nullptr;
    response.set_content(region ? std::string(region->Code.view()) + "\n" : "", "text/plain");
}

void GameServer::giveFile(const Request& request, Response& response) {
    std::string name = request.matches[1];
    auto bytes = files_.read(name);
    // Asking for its size goes well: only then does the game ask for the file.
    Trouble trouble = request.method == "HEAD" ? Trouble() : troubles.take(name);
    std::this_thread::sleep_for(std::chrono::milliseconds(trouble.milliseconds));
    if (!bytes || trouble.kind == Trouble::Status) {
        response.status = bytes ? trouble.value : 404;
        return;
    }
    if (trouble.kind == Trouble::CutBefore) return cut(request);
    if (trouble.kind == Trouble::Empty) bytes = "";
    if (trouble.kind == Trouble::NotJson) bytes = "<html>Busy</html>";
    if (trouble.kind == Trouble::CutAfter || trouble.kind == Trouble::Slow)
        giveInPieces(response, std::move(*bytes), trouble);
    else
        response.set_content(*bytes, "application/octet-stream");
}

void GameServer::giveInPieces(Response& response, std::string bytes, const Trouble& trouble) {
    constexpr size_t pieces = 50;
    size_t size = bytes.size(), piece = size / pieces + 1;
    auto give = [=, bytes = std::move(bytes)](size_t from, size_t, httplib::DataSink& sink) {
        if (trouble.kind == Trouble::CutAfter && from > size / 2) return false;
        if (trouble.kind == Trouble::Slow)
            std::this_thread::sleep_for(std::chrono::milliseconds(trouble.value) / pieces);
        return sink.write(bytes.data() + from, std::min(piece, size - from));
    };
    response.set_content_provider(size, "application/octet-stream", give);
}

void GameServer::prepareAccountsFor(std::string_view name, Gear gear) {
    std::lock_guard turn(lock_);
    NamedBattle::called(name, *config_);
    prepare_ = [this, name = std::string(name), gear](Player& player) {
        bringTo(NamedBattle::called(name, *config_), gear, player, *config_, DateTime::utcNow());
    };
}

void GameServer::giveNewAccounts(const std::string& what, int amount) {
    if (what != "level" && what != "cash" && what != "gold" && what != "regions")
        throw std::runtime_error("accounts have no " + what);
    std::lock_guard turn(lock_);
    prepare_ = [=, this, before = prepare_](Player& player) {
        if (before) before(player);
        auto& info = player.info();
        if (what == "level") info.Level = amount;
        if (what == "cash") info.Cash = amount;
        if (what == "gold") info.Gold = amount;
        if (what != "regions") return;
        info.DunecrestScore = amount;
        auto& regions = config_->BattleConfig->PVEConfig->DunecrestConfigs;
        for (int region = 0; region < amount; ++region)
            info.Progress.set(region, regions[region]->FightConfig->FightLevels.size());
    };
}

// Puts the clock of this program forward, to one of the days after which all offers come again. Games follow
// it: their offers and gifts go by the server's time.
static int64_t ticksSinceStart() {
    using namespace std::chrono;
    return duration_cast<nanoseconds>(steady_clock::now().time_since_epoch()).count() / 100;
}
static void moveClock(int day) {
    constexpr int64_t Cycle = 180;
    int64_t today = (DateTime::utcNow().ticks() - DateTime::UnixEpoch) / TimeSpan::Day % Cycle;
    int64_t ahead = (day - today + Cycle) % Cycle;
    static std::atomic<int64_t> start;
    start = DateTime::utcNow().ticks() + ahead * TimeSpan::Day - ticksSinceStart();
    static std::once_flag once;
    std::call_once(once, [] {
        DateTime::setClock([] { return DateTime::of(start + ticksSinceStart(), DateTime::Utc); });
    });
}

// POST /control?operation=BuyWeapon&trouble=code&value=628&milliseconds=50&times=1 makes an operation fail;
// without an operation all is well again.
void GameServer::control(const Request& request, Response& response) {
    if (request.has_param("battle")) return prepareAccountsFor(request.get_param_value("battle"), Gear{});
    auto number = [&](const char* name, int otherwise) {
        return request.has_param(name) ? std::atoi(request.get_param_value(name).c_str()) : otherwise;
    };
    std::string operation = request.get_param_value("operation"), kind = request.get_param_value("trouble");
    if (operation.empty()) {
        hub_.isDown = false;
        return troubles.clear();
    }
    if (operation == "Hub" && kind == "down") return void(hub_.isDown = true);
    if (operation == "UpdateSharedData") return hub_.announceNewData();
    if (operation == "Clock") return moveClock(number("value", 0));
    if (operation == "NewAccounts") return giveNewAccounts(kind, number("value", 0));
    Trouble trouble{Troubles::kindNamed(kind), number("value", 0), number("milliseconds", 0),
                    number("times", 1)};
    if (trouble.kind != Trouble::None || kind.empty()) return troubles.set(operation, trouble);
    response.status = 400;
    response.set_content("There is no trouble \"" + kind + "\": see server/Troubles.h\n", "text/plain");
}

void GameServer::cut(const Request& request) { closeConnections(request.remote_port); }

// The library hands out no sockets, so they are found among the open files of the process.
void GameServer::closeConnections(int clientPort) {
    auto portOf = [](int socket, auto ask) {
        sockaddr_in address{};
        socklen_t size = sizeof address;
        bool found =
            !ask(socket, reinterpret_cast<sockaddr*>(&address), &size) && address.sin_family == AF_INET;
        return found ? int(ntohs(address.sin_port)) : 0;
    };
    for (auto& file : std::filesystem::directory_iterator("/proc/self/fd")) {
        int socket = std::atoi(file.path().filename().c_str());
        int client = portOf(socket, getpeername);
        if (client && portOf(socket, getsockname) == port_ && (!clientPort || client == clientPort))
            shutdown(socket, SHUT_RDWR);
    }
}

}
