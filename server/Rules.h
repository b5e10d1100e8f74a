#pragma once
#include "codec/Json.h"
#include "codec/Protobuf.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Operations.h"
#include "server/Call.h"
#include "server/Limits.h"
#include <functional>
#include <unordered_map>

namespace server {

struct Answer {
    std::string body;
    bool isRefusal = false;  // nothing that the rule did counts
    int status = 200;
};

// The server's side of the table of operations: what each does to the player and what it answers.
//
//     rules.add(api::UseAmmo, [](Call& call, UseAmmoRequestData& request) {
//         ...
//         return make<UseAmmoResponseData>();
//     });
//
// Operations without a request leave out the second argument, those without a reply record return nothing. A
// rule refuses by throwing Refusal.
class Rules {
public:
    Rules();

    struct Rule {
        api::Row row;
        std::function<Answer(Call&, std::string_view body)> answer;
    };
    const Rule* find(const std::string& path) const;  // null for a path that no operation has

    template <class Request, class Reply, class F>
    void add(const api::Operation<Request, Reply>& operation, F rule) {
        using Answered = std::conditional_t<std::is_void_v<Reply>, Record, Reply>;
        auto answer = [operation, rule](Call& call, std::string_view body) -> Answer {
            try {
                if (!operation.isRaw) call.requireNoBan();  // those in bare bytes tell the game of it
                Ref<Answered> reply;
                if constexpr (std::is_void_v<Request>)
                    reply = run([&] { return rule(call); });
                else {
                    auto request = requestOf<Request>(operation, body);
                    reply = run([&] { return rule(call, need(request)); });
                }
                return {replyText<Answered>(operation, call.code, reply)};
            } catch (const Refusal& refusal) {
                if (operation.isRaw) return {"", true, 400};  // bare bytes have no place for a code
                return {replyText<Answered>(operation, refusal.code, nullptr), true};
            }
        };
        rules_[operation.path] = {operation, answer};
    }
    // The game never calls these, or does not care what becomes of them.
    void accept(std::initializer_list<api::Row> operations);

private:
    template <class F> static auto run(F rule) {
        if constexpr (std::is_void_v<decltype(rule())>) {
            rule();
            return nullptr;
        } else
            return rule();
    }

    template <class Request> static Ref<Request> requestOf(const api::Row& row, std::string_view body) {
        try {
            if (row.isRaw) return codec::decode<Request>(body);
            require(isSoundJson(body) && std::ranges::count(body, ',') < MostItems, ReturnCode::BadRequest);
            if (!row.packsRequest) {
                auto request = need(codec::fromJson<HttpRequest<Request>>(body)).Data;
                require(isSoundJson(codec::toJson(request)), ReturnCode::BadRequest);  // also without escapes
                return request;
            }
            // Not checked as JSON: thousands of empty records fit in, and each would take half a kilobyte.
            auto data = need(codec::fromJson<HttpRequest<Bytes>>(body)).Data;
            return data ? codec::decode<Request>(viewOf(data)) : nullptr;
        } catch (const codec::Failure&) {
            throw Refusal{ReturnCode::BadRequest};
        }
    }
    template <class Reply>
    static std::string replyText(const api::Row& row, ReturnCode code, const Ref<Reply>& reply) {
        if constexpr (std::is_same_v<Reply, Record>)
            return envelope(code, "null");
        else {
            if (row.isRaw) return codec::encode(reply);
            // Packed data that is missing would hide the code from the client, so it gets empty data.
            if (row.packsReply && (reply || !row.dataMayLack))
                return envelope(code, codec::toJson(toBytes(reply ? codec::encode(reply) : std::string())));
            return envelope(code, codec::toJson(reply));
        }
    }
    static std::string envelope(ReturnCode code, std::string_view data);

    std::unordered_map<std::string, Rule> rules_;
};

// The rules by theme.
void addAccountRules(Rules& rules);
void addWeaponRules(Rules& rules);
void addArmoryRules(Rules& rules);
void addSupplyRules(Rules& rules);
void addMailRules(Rules& rules);
void addQuestRules(Rules& rules);
void addRewardRules(Rules& rules);
void addBattleRules(Rules& rules);
void addSocialRules(Rules& rules);
void addFileRules(Rules& rules);

}
