#include "UserPermissionWatchers.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class UserPermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void users_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        const qint64 root = fixture.addUser(u"root"_s, true);
        const qint64 chief = fixture.addUser(u"chief"_s, true);
        const qint64 idle = fixture.addUser(u"idle"_s, true);
        const qint64 ann = fixture.addUser(u"ann"_s);
        const qint64 low = fixture.addUser(u"low"_s);
        const qint64 late = fixture.addUser(u"late"_s);
        const qint64 gone = fixture.addUser(u"gone"_s);
        fixture.setStatus(idle, UserStatus::Suspended);
        fixture.setStatus(gone, UserStatus::DeletionInProgress);
        const auto denied = {GlobalPermission::CanCreatePrivateRoom, GlobalPermission::CanCreatePublicRoom,
                             GlobalPermission::CanChangePassword,
                             GlobalPermission::CanSeeOtherUsersPropertiesPersonalDetails};
        fixture.deny(low, denied);
        fixture.deny(late, denied);
        fixture.changeUserProperties(late, [](auto& user) { user.setUserForcedToChangeItsPassword(true); });
        constexpr qint64 nobody = 99;
        PermissionTable table;

        using Admin = AdminActionPermissionWatcher;
        table.row("administer", Admin(root, engine), "granted");
        table.row("administer, user", Admin(ann, engine), "denied: Admin rights required");
        table.row("administer, suspended", Admin(idle, engine), "denied: Admin rights required");

        using SetAdmin = SetUserAdminRolePermissionWatcher;
        table.row("make administrator", SetAdmin(ann, root, true, engine), "granted");
        table.row("end administrator", SetAdmin(chief, root, false, engine), "granted");
        table.row("make administrator, user", SetAdmin(low, ann, true, engine), "denied");
        table.row("make administrator, oneself", SetAdmin(root, root, false, engine),
                  "denied: You can't enable or disable the admin role for yourself.");
        table.row("make administrator, nobody", SetAdmin(nobody, root, true, engine),
                  "denied: User not found by userId=99.");
        table.row("make administrator, is one", SetAdmin(chief, root, true, engine),
                  "denied: The user already is  admin");
        table.row("end administrator, is none", SetAdmin(ann, root, false, engine),
                  "denied: The user already is not admin");

        using SetPassword = SetUserPasswordPermissionWatcher;
        table.row("password, administrator", SetPassword(ann, root, engine), "granted");
        table.row("password, own", SetPassword(ann, ann, engine), "granted");
        table.row("password, not allowed", SetPassword(low, low, engine), "denied");
        table.row("password, forced", SetPassword(late, late, engine), "granted");
        table.row("password, somebody's", SetPassword(low, ann, engine), "denied");
        table.row("password, nobody", SetPassword(nobody, nobody, engine), "denied");

        using SetStatus = SetUserStatusPermissionWatcher;
        const QList<UserStatus> all = UserStatus::all().list();
        table.row("suspend", SetStatus(ann, all, UserStatus::Suspended, root, engine), "granted");
        table.row("delete suspended", SetStatus(idle, all, UserStatus::DeletionInProgress, root, engine),
                  "granted");
        table.row("suspend, user", SetStatus(low, all, UserStatus::Suspended, ann, engine), "denied");
        table.row("suspend, oneself", SetStatus(root, all, UserStatus::Suspended, root, engine),
                  "denied: You can't set user status for yourself.");
        table.row("suspend, nobody", SetStatus(nobody, all, UserStatus::Suspended, root, engine),
                  "denied: User not found by userId=99.");
        table.row("suspend, not from this status",
                  SetStatus(ann, {UserStatus::Suspended}, UserStatus::Suspended, root, engine),
                  "denied: Wrong current UserStatus: Active");
        table.row("suspend again", SetStatus(idle, all, UserStatus::Suspended, root, engine),
                  "denied: Wrong user status transition for user idle: from Suspended to Suspended");

        using Update = UpdateUserProfilePermissionWatcher;
        table.row("profile, administrator", Update(ann, root, engine), "granted");
        table.row("profile, own, suspended", Update(idle, idle, engine), "granted");
        table.row("profile, somebody's", Update(low, ann, engine), "denied");
        table.row("profile, nobody", Update(nobody, root, engine), "denied: User not found by userId=99.");
        table.row("profile, being deleted", Update(gone, root, engine),
                  "denied: User deletion is in progress.");

        using Search = SearchUserPermissionWatcher;
        table.row("search", Search(ann, engine), "granted");
        table.row("search, no use for it", Search(low, engine), "denied");

        using SeeDetails = CanSeeOtherUsersPropertiesPersonalDetailsPermissionWatcher;
        table.row("see details", SeeDetails(ann, engine), "granted");
        table.row("see details, not allowed", SeeDetails(low, engine), "denied");

        using RenewToken = CanRenewWebApiAccessTokenPermissionWatcher;
        table.row("renew token, administrator", RenewToken(ann, root, engine), "granted");
        table.row("renew token, own", RenewToken(ann, ann, engine), "granted");
        table.row("renew token, not allowed", RenewToken(low, low, engine), "denied");
        table.row("renew token, somebody's", RenewToken(low, ann, engine), "denied");
    }

    void users() { PermissionTable::compare(); }
};

REGISTER_TEST(UserPermissionWatchersTest)
#include "UserPermissionWatchersTest.moc"
