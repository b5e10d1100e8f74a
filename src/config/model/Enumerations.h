/*
 * Gives names to the numbers that records hold, grouped by the area of the game that uses them.
 * Each enumeration fixes its integer type, and each name has its number written out, so a new name
 * can go anywhere without moving the others. Changing an existing number would give stored data
 * another meaning. The same word often has different numbers in different enumerations, so convert
 * between them by name unless their numbers agree. Zero also varies: it may be a real choice,
 * stand for nothing, or have no name at all.
 */
#pragma once
#include "core/Members.h"

// The enumerations of records. Numbers without a name are valid in data and survive.
namespace game {

// Accounts and devices
ENUM(PlatformType, int32_t, Android = 0, IOS = 1, All = 2, Fake = 3);
// InviteSocialType uses the same numbers for these three and adds a fourth. FriendType has
// Facebook as 4, so it cannot be converted by number.
ENUM(ConnectSocialType, uint8_t, Facebook = 1, Google = 2, GameCenter = 3);
ENUM(AccountStatusCode, uint8_t, OK = 0, TemporrarilyBanned = 1, PermanentlyBanned = 2);
ENUM(BanReasonCode, uint8_t, NoReason = 0, DeviceRestricted = 1, IPRestricted = 2, GoogleRestricted = 3,
     GameCenterRestricted = 4);
// Needs 16 bits, as its numbers start at 200. Those up to 500 agree with the HTTP status codes,
// and those from 600 are the game's own. 616 has no name.
ENUM(ReturnCode, int16_t, OK = 200, Created = 201, BadRequest = 400, TokenExpired = 401, NotAllowed = 403,
     NotFound = 404, TooManyRequests = 429, InternalServerError = 500, NotEnoughMoney = 600,
     AlreadyLinked = 601, LockedItem = 602, AmountOutOfBounds = 603, MailRewardInvalid = 604,
     MailRewardExpired = 605, MailRewardWasClaimed = 606, AdUnitIDInvalid = 607, RecentGameNotFound = 608,
     CannotGetReward = 609, RecentGameWasRewarded = 610, AdNotReady = 611, AlreadyExisted = 612,
     InvalidArguments = 613, AccountIsInvalid = 614, ProductPurchased = 615, UnfinishedQuest = 617,
     AlreadyClaimRewards = 618, ExceedAllowedSlots = 619, NotEquip = 620, TurnOff = 621,
     OutOfTimesChangeQuest = 622, UnsatisfyCondition = 623, InvalidNickname = 624,
     TransactionWasCompleted = 625, NotLinked = 626, NotEnoughCash = 627, NotEnoughGold = 628,
     AlreadyAccept = 629, LimitInvitePerDay = 630, OutOfSession = 631, AlreadyAddFriend = 632,
     AlreadyUnFriend = 633, AlreadyAceptFriend = 634, AlreadyGetSub = 635, FullEnergy = 636, OldAccount = 637,
     ReNewSocial = 638, AccountRestricted = 639, AlreadyBuyAvatar = 640);

// Weapons and equipment
ENUM(WeaponType, uint8_t, SniperRifle = 1, SemiAutomatic = 2, BlastNowNormal = 3, BlastDelayNormal = 4,
     BlastNowRainbow = 5, Automatic = 6, BulletDropSniperRifle = 7, BulletDropSemiAutomatic = 8,
     BulletDropAutomatic = 9);
// None is 1 here, not 0, and so it is in the states of armor, turrets, boosters and tickets. A
// test for zero therefore does not find what is not equipped.
ENUM(WeaponState, uint8_t, None = 1, Equipped = 2);
ENUM(CrosshairType, uint8_t, Rifle = 1, Rocket = 2, Machine = 3);
ENUM(AccessoryType, uint8_t, Undefined = 0, Muzzle = 1, Ammo = 2, Body = 3, Grip = 4, Scope = 5, Magazine = 6,
     Thermal = 7, Silencer = 8, Rocket = 9, Poison = 10, Fire = 11, Grenade = 12, Full = 13);
// The numbers are those of the same names in AccessoryType, which is why they jump from 0 to 9.
// Keep both in step if either changes.
ENUM(AmmoType, uint8_t, Undefined = 0, Rocket = 9, Poison = 10, Fire = 11, Grenade = 12);
ENUM(ArmorState, uint8_t, None = 1, Equipped = 2);
ENUM(TurretState, uint8_t, None = 1, Equipped = 2);
ENUM(UpgradeType, uint8_t, All = 1, Weapon = 2, Armor = 3, WeaponXMaxDamage = 4, WeaponXorYMaxDamage = 5,
     Turret = 6, Supporter = 7);

// Boosters and tickets
ENUM(BoosterType, uint8_t, Piercing = 1, HealthKit = 2, Finder = 3, DoubleReward = 4, Bandage = 5,
     RepairKit = 6, ArmySupport = 7, HelicopterSupport = 8, NapalmStrike = 9, Swap = 10, HBandage = 11,
     HFinder = 12, PowerDrink = 13, Anesthetic = 14, Airdrop = 15, Bzk = 16);
// Dunecrest and Hunting are 2 and 3 here but 6 and 7 in ModeType.
ENUM(BoosterShowType, uint8_t, Normal = 1, Dunecrest = 2, Hunting = 3);
ENUM(BoosterState, uint8_t, None = 1, Equipped = 2);
ENUM(TicketState, uint8_t, None = 1, Equipped = 2);
// These four have the same numbers as in BoosterType.
ENUM(UsingBoosterType, uint8_t, Piercing = 1, HealthKit = 2, Finder = 3, DoubleReward = 4);
// Unlike the boosters above, these are numbered apart from BoosterType: RepairKit is 1 here and 6
// there, Airdrop 2 here and 15 there.
ENUM(UsingSupporterType, uint8_t, RepairKit = 1, Airdrop = 2, ArmySupport = 3, HelicopterSupport = 4,
     NapalmStrike = 5);

// Skills
ENUM(SkillType, int32_t, Head = 1, Eye = 2, Bird = 3, Heart = 4, Revenger = 5, Multi = 6, Top1 = 7, Top2 = 8,
     Top3 = 9, Hit3 = 10, Wall = 11);
// Zero is Poison, a real effect, so it cannot mean that there is none. In Affect, zero is None,
// while Slow is 1 in both.
ENUM(EffectSkillType, int32_t, Poison = 0, Slow = 1);

// Battles
ENUM(ModeType, int32_t, DeathMatchPVP = 1, DeathMatchPVE = 2, SoloWithFriend = 3, TeamDeathMatchPVP = 4,
     Campaign = 5, Dunecrest = 6, Hunting = 7, Tutorial = 8, SoloDeathMatchPVP = 9,
     SoloTeamDeathMatchPVP = 10, RankDunecrestSolo = 11, WeaponDunecrest = 12, BossDunecrest = 13);
// Boat and Car are 8 and 4 in EnemyType, so an enemy's Type is not a SpawnType.
ENUM(SpawnType, int32_t, None = 0, Boat = 1, Aircraft = 2, Car = 3);
// EnemyStats::GetBossType tests its flags in the order of these numbers, from 1 to 7, and IsABoss
// counts all but None as a boss.
ENUM(BossType, int32_t, None = 0, Main = 1, Sub = 2, Big = 3, Occult = 4, Asassin = 5, Special = 6,
     Uncanny = 7);
ENUM(EloResult, uint8_t, NotCount = 1, Win = 2, Draw = 3, Lost = 4);
// The step from a zone to its Wall counterpart is not constant. It is 3 for the first three, as
// from Head 1 to WallHead 4, but 1 for the later ones, as from Eye 7 to WallEye 8. Poison has no
// counterpart.
ENUM(DamageSlot, uint8_t, Head = 1, Body = 2, Autopodium = 3, WallHead = 4, WallBody = 5, WallAutopodium = 6,
     Eye = 7, WallEye = 8, Heart = 9, WallHeart = 10, Bird = 11, WallBird = 12, Poison = 13);
ENUM(DealDamageType, uint8_t, All = 1, MachineGun = 2, Bzk = 3);
ENUM(ImpactType, uint8_t, BulletHit = 1, LaserHit = 2, FootHit = 3, PunchHit = 4);
ENUM(Affect, int32_t, None = 0, Slow = 1, Mark = 2);
// Only KillOne to KillEight equal their count. Other series are scattered: Headshot is 11,
// HeadshotThree 12, HeadshotTwo 61 and HeadshotFour 71, so a medal cannot be computed from a
// number of hits. Undefined is 91, in the midst of real medals, and 0 has no name.
ENUM(MedalType, uint8_t, KillOne = 1, KillTwo = 2, KillThree = 3, KillFour = 4, KillFive = 5, KillSix = 6,
     KillSeven = 7, KillEight = 8, Bloodthirsty = 9, Wallbuster = 10, Headshot = 11, HeadshotThree = 12,
     Kingslayer = 13, Caught = 14, Survival = 15, Longshot = 16, Accuracy = 17, DamageAvr = 18,
     PickPointer = 19, PickThermal = 20, PickHealthKit = 21, PickGun = 22, PickFarmCash = 23, QuestPoint = 24,
     QuestComplete = 25, PickupFinder = 26, PickupHp = 27, PickupBandage = 28, PickupRocket = 29,
     PickupGrenade = 30, KillFriend = 31, KillDBNO = 32, Eyeshot = 33, Heartshot = 34, EyeshotThree = 35,
     HeartshotThree = 36, WallbusterEye = 37, WallbusterHeart = 38, Pickup5Damage = 39, Pickup10Damage = 40,
     PickupHeadArmor = 41, PickupBodyArmor = 42, PickupRHArmor = 43, PickupRBArmor = 44,
     PickupWallPiercing = 45, PickupArmorPiercing = 46, PickupBasicHeadArmor = 47, PickupHeadArmorLevel1 = 48,
     PickupHeadArmorLevel2 = 49, PickupHeadArmorLevel3 = 50, PickupBasicVestArmor = 51,
     PickupVestArmorLevel1 = 52, PickupVestArmorLevel2 = 53, PickupVestArmorLevel3 = 54, EyeshotSkill = 55,
     HeadshotSkill = 56, HeartshotSkill = 57, Ultimate = 58, Hit = 59, HitThree = 60, HeadshotTwo = 61,
     EyeshotTwo = 62, HeartshotTwo = 63, KillTop2 = 64, KillTop3 = 65, Revenger = 66, Birdshot = 67,
     BirdshotThree = 68, BirdshotTwo = 69, PoisonKill = 70, HeadshotFour = 71, HeadshotFive = 72,
     HeadshotSix = 73, EyeshotFour = 74, EyeshotFive = 75, EyeshotSix = 76, BirdshotFour = 77,
     BirdshotFive = 78, BirdshotSix = 79, HeartshotFour = 80, HeartshotFive = 81, HeartshotSix = 82,
     HitTwo = 83, HitFour = 84, HitFive = 85, HitSix = 86, HitSeven = 87, HitEight = 88, HitNine = 89,
     HitTen = 90, Undefined = 91, Perfect = 92, Excellent = 93, Great = 94, Welldone = 95, Goodjob = 96);

// Hunting
ENUM(MissionType, int32_t, Kill = 0, Collect = 1);
ENUM(MissionStatus, int32_t, Uncomplete = 0, Completed = 1);
// Head and Body match DamageSlot, but Heart is 3 here and 9 there.
ENUM(ShootType, int32_t, None = 0, Head = 1, Body = 2, Heart = 3);
// Rises with quality, so values can be compared by size. The medals of the same names run the
// other way, from Perfect 92 to Great 94.
ENUM(ShootQuality, int32_t, None = 0, Normal = 1, Cool = 2, Great = 3, Excellent = 4, Perfect = 5);

// Rewards and shop
ENUM(RewardType, uint8_t, Weapon = 1, Equipment = 2, Booster = 3, Currency = 4, Exp = 5, Scale = 6, Ammo = 7,
     Level = 8, Energy = 9, Ticket = 10, Turret = 11, StoreProduct = 12, RankPoint = 13, RemoveAds = 14,
     Avatar = 15);
// SpentMoneyType has the same three numbers. ScaleType agrees on Gold and Cash only, as its 3 is
// Weapon.
ENUM(CurrencyId, uint8_t, Gold = 1, Cash = 2, Money = 3);
ENUM(ScaleType, uint8_t, Gold = 1, Cash = 2, Weapon = 3, Armor = 4, CashKill = 5, Exp = 6, Energy = 7);
// None comes last, as 6, so a zero is not None but a number without a name.
ENUM(ChestType, int32_t, Wood = 1, Bronze = 2, Silver = 3, Gold = 4, Platinum = 5, None = 6);
ENUM(IAPProductType, int32_t, Gold = 0, PromotionPack = 1, SubscriptionPack = 2, Exp = 3, Weapon = 4,
     StartPack = 5);
ENUM(PromotionPackType, int32_t, Event = 0, Levelup = 1, NewAccount = 2);
ENUM(TransactionStatus, int32_t, Pending = 0, Complete = 1);
// Zero is a real reason, and a failure without a known cause is 7.
ENUM(PurchaseFailureReason, int32_t, PurchasingUnavailable = 0, ExistingPurchasePending = 1,
     ProductUnavailable = 2, SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5,
     DuplicateTransaction = 6, Unknown = 7);
// Exp and Weapon have the same numbers as in IAPProductType, but Gold is 1 here and 0 there.
ENUM(ShopType, int32_t, Cash = 0, Gold = 1, Sub = 2, Exp = 3, Weapon = 4, Pack = 5);
ENUM(BoostType, int32_t, Ads = 0, Gold = 1);
ENUM(EventType, uint8_t, ByMoney = 1, ByMoneyX = 2, NotPurchase = 3, HavePurchase = 4, NotByWeapons = 5,
     ByStarterPack = 6);

// Quests: kinds, and what each kind counts
ENUM(QuestType, uint8_t, Kill = 1, PlayTime = 2, EarnCash = 3, SpentMoney = 4, CollectItem = 5,
     DealDamage = 6, ReachPoint = 7, Upgrade = 8, ConnectSocial = 9, UsingBooster = 10, InviteSocial = 11,
     UsingBzk = 12, UsingSupporter = 13, UsingSupporterInABattle = 14, UsingTicket = 15, Achievement = 16);
// KillTwo to KillSix are the count plus two, so KillTwo is 4, whereas in MedalType it is 2. 16 and
// 17 have no name.
ENUM(KillsType, uint8_t, KillPeople = 1, KillPeopleInABattle = 2, KillHeadShot = 3, KillTwo = 4,
     KillThree = 5, KillFour = 6, KillFive = 7, KillSix = 8, Wallbuster = 9, Kingslayer = 10, Survaval = 11,
     LongShot = 12, KillWithWeaponInABattle = 13, KillLevelHeadshot = 14, KillLevelBodyshot = 15,
     KillLevelWallBusterWithHeadshot = 18, KillLevelWallbuster = 19, KillBotTypeWithWeapon = 20,
     KillBotType = 21, KillBotNotCarry = 22);
ENUM(PlayTimeType, uint8_t, Survive = 1, SurviveInABattle = 2, TimePlayed = 3, TopInManyBattle = 4,
     TopInManyBattleContinuous = 5, BattlePlayed = 6, DCCampaignPlayed = 7, DCRankPlayed = 8,
     DCSurviveInARankMatch = 9);
ENUM(EarnCashType, uint8_t, AchieveCash = 1, PlayBattlesWithMinimumCash = 2);
ENUM(SpentMoneyType, uint8_t, Gold = 1, Cash = 2, Money = 3);
// Weapon and Booster agree with RewardType, but Turret is 7 here and 11 there.
ENUM(CollectItemType, uint8_t, Weapon = 1, Armor = 2, Booster = 3, WeaponXorY = 4, WeaponX = 5, ArmorX = 6,
     Turret = 7, TurretX = 8, Supporter = 9, TicketAmount = 10);
ENUM(ReachPointType, uint8_t, Level = 1, Rank = 2, PveScore = 3, DcScore = 4);
ENUM(InviteSocialType, uint8_t, Facebook = 1, Google = 2, GameCenter = 3, Firebase = 4);
// They come in pairs: an odd number is the plain achievement, and the next even one is the same
// within a single match, as MegaKill 3 and MegaKillInAMatch 4.
ENUM(AchievementType, uint8_t, KillingSpree = 1, KillingSpreeInAMatch = 2, MegaKill = 3, MegaKillInAMatch = 4,
     Unstopable = 5, UnstopableInAMatch = 6, MonsterKill = 7, MonsterKillInAMatch = 8, GodLike = 9,
     GodLikeInAMatch = 10);
ENUM(ChangeQuestCondition, int32_t, Free = 1, ViewAds = 2);

// Mail, friends and chat
ENUM(MailType, uint8_t, SystemNews = 0, SystemReward = 1, ClanNews = 2, ClanReward = 3, PersonNews = 4,
     PersonReward = 5);
ENUM(FriendType, int32_t, None = 0, Pending = 1, Request = 2, Acept = 3, Facebook = 4);
ENUM(MessageType, int32_t, AddFriend = 0, UnFriend = 1, AceptFriend = 2, PrivateMessage = 3, RequestSolo = 4,
     CancelSolo = 5, AceptSolo = 6, InviteLobby = 7, RefuseLobby = 8, AceptLobby = 9, InviteRoom = 10,
     PlayerInRoom = 11, LoginOnOtherDevice = 12);
ENUM(PrivateMessageError, int32_t, None = 0, Full = 1, Joined = 2, Done = 3, Kicked = 4, PlayerNotReady = 5,
     PlayerOffline = 6);

// Telemetry
ENUM(UpdateType, int32_t, SystemInfo = 0, Info = 1, Func = 2, API = 3, SceneSession = 4, Full = 5,
     VersionInfo = 6);
ENUM(FuncResult, int32_t, Unknown = 0, Passed = 1, Failed = 2);
// Success is the highest number and 1 to 3 are failures, so a nonzero value does not mean that the
// call worked. FuncResult has its success at 1.
ENUM(APIResult, int32_t, Unknown = 0, NetworkFail = 1, RequestFail = 2, ResponseFail = 3, Completed = 4);
ENUM(NetworkType, int32_t, WiFi = 0, Carrier = 1);

// Motion of scene objects
ENUM(LootAtType, int32_t, LootAtOneTime = 0, LootAtOnUpdate = 1);
ENUM(FollowType, int32_t, Forward = 0, Up = 1, Right = 2);

}
