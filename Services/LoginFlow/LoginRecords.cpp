#include "LoginFlow/LoginRecords.h"

namespace Kvd::LoginFlow {

DESCRIBE(CredentialsType, VALUES(DeviceId, GooglePlay, GameCenter))
DESCRIBE(AuthCredentials, FIELDS(socialId, credentialsType))

namespace ServerProtocol {

DESCRIBE(Restriction, FIELDS(id, name, until))
DESCRIBE(AuthResponse, FIELDS(sid, restrictions))

} // namespace ServerProtocol

} // namespace Kvd::LoginFlow
