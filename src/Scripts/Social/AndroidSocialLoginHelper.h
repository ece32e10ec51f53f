#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "ISocialLoginListener.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Time/RealTimer.h"

namespace Client {

/// Signs in to the phone's games service, and proves that to the server with an access code.
class AndroidSocialLoginHelper final : public QorCore::QorBehaviour, public IPlatformLoginHelper {
    DESCRIBED_CLASS(AndroidSocialLoginHelper, QorCore::QorBehaviour);

public:
    using QorBehaviour::Initialize;
    void Initialize(ISocialLoginListener& listener) override { _listener = listener; }

    void TrySignIn(bool silent) override;
    void SendSocialLoginRequestWithAuthCodeIfNeeded(
        const Credentials& credentials, Networking::SwitchAccountAction action, bool forceNewAuthCode) override;

private:
    Engine::Routine Authenticate(bool silent);
    void PassAccountOn();
    Engine::Routine SendWithNewAuthCode(Credentials credentials, Networking::SwitchAccountAction action);

    Engine::Handle<ISocialLoginListener> _listener;
    Engine::StartedRoutine _attempt;
    Engine::StartedRoutine _codeRequest;
    /// Since the last attempt.
    QorCore::RealTimer _authenticationTimer;
};

} // namespace Client
