#pragma once

#include "GameTest.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "net/IServiceProvider.h"
#include "net/operations/BankOperations.h"
#include "net/operations/LogOperations.h"
#include "platform/PlatformMobile.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"

/// A player on a device whose outside services are simulated. The gateway only writes down what it is sent.
class PlatformTest : public GameTest {
protected:
    using Ending = SimulatedAnswer::Ending;

    struct Gateway : IServiceProvider {
        Answer Send(const Operation& operation, bool needLock) override {
            sent.push_back(Json::Parse(operation.RequestJson()));
            const auto answer = std::make_shared<AdShowOperation::Response>();
            answer->Error = refusal;
            return Answer::Resolved(answer);
        }
        std::vector<Json> sent;
        std::string refusal;
    };

    PlatformTest() {
        OutsideServices::Simulate();
        Game::ServiceProvider = gateway;
        Game::ServerDataUpdater = Make<ServerDataUpdater>();
        Game::User = Make<UserData>();
        Game::Mobile = Make<PlatformMobile>();
    }

    /// The requests of this action; for statistics, their data by the event's name.
    std::vector<Json> Sent(const std::string& name) const {
        std::vector<Json> found;
        for (const Json& request : gateway->sent) {
            if (request["action"].Text() == name) found.push_back(request);
            if (request["act"].Text() == name) found.push_back(request["data"]);
        }
        return found;
    }

    const TemporaryFolder folder;
    const Keep<Gateway> gateway = Make<Gateway>();
};
