/*
 * Turns the table of names into one list of entries sorted by package, and attaches to them the
 * makers and settings that rows bring. The list is built at the first call of entries(), whoever
 * makes it, and keeps its length from then on. The Effects constructor writes rows into it, and
 * finds their entries by the package that packageOf() derives from type and name. find() does the
 * same search for a package that comes from outside. An entry whose row has no `make` is a name
 * without an effect, so callers have to test for that before they cast.
 */
#include "tamlings/battle/effects/EffectList.h"
#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include "platform/text/letters.h"

namespace tamlings::battle {
namespace {

// Exactly as servers spell them.
constexpr std::pair<const char*, const char*> names[] = {
    {"Action",
     "Capture CaptureFail Death Exit Flee Zir1Enter Zir1Exit Zir2Enter Zir2Exit Zir3Enter Zir3Exit Spawn"},
    {"Cast", "Earth Fire Lightning Nature Neutral Plaid Status Water Wind"},
    {"Magic", "Earth1 Fire1 Fire2 Lightning1 Nature1 Nature2 Water1 Water2 Water3 Wind1"},
    {"Text", "Buff General Hitpoints"},
    {"Impact",
     "AcidBurn AcidRain AerialStrike Airdance Airslash Amethwack Ancientflames Ancientsands Ancientsplash "
     "Ancientwinds Annihilate Antlersmash Aquaassault Aquapura Arrowamour Avalanche Backlash Balefire "
     "BallLightning Bamboobat Barbarity Barbedbash Barrage Bash Bask Baublebash Bazooklaw Beakbuds "
     "Beastlybreeze Beatingwings Beaverchomp Bedrock Berryblast Billowingbash Bite Blazingbash Blazingtail "
     "Blergh Blitz Blitzkrieg Bloom Blossomblast Blow Blowholeblast Bodyslam Bombard Bonybludgeon "
     "Bonybreeze Bowstrike Brainybolts Breeze Brightlights Brimstone Brutality Bubbleblow Bubbletrouble "
     "Bucktoothsabres Buff Bugout Bunnyhop Burn Burningclaws Burrowbolt Burst Bushwhack Bzzzzt Cacophony "
     "Cactusbombshell Cactuscrash Campfire Centiprod Charge Chargedcharge Charhail Chatteringdraft "
     "Chillingwinds Chimeclang Chomp Cinderball Cinders Cinderspades Clamp Claw Clawcarnage Clobber "
     "Coalfire Colossalbite Comablast Consume Coolbreeze Crater Crawlyquake Crumble Crushingblow "
     "Crystalknives Cyclone Cycloneofcrud Daddydestroy DarkAirdance DarkAquaassault DarkAvalanche "
     "DarkBarbarity DarkBarbedbash DarkBeakbuds DarkBeatingwings DarkBedrock DarkBlazingbash DarkBlergh "
     "DarkBrimstone Darkbubbletrouble DarkCactusbombshell DarkChargedcharge DarkChomp DarkCinders "
     "DarkCoalfire DarkColossalbite DarkDevilssnare DarkDizzyingwinds DarkEggcrackles DarkExplosion "
     "DarkFeed DarkFireDance DarkFireflight DarkFlameball DarkFlamestrike DarkFlinginghooves DarkFlood "
     "DarkFloralfury DarkFlutter DarkFungalfling DarkFusefire Darkgeckoglow DarkGemchomp DarkGemsmash "
     "DarkGemStrike DarkGeyser DarkHardjolt DarkHeadbash DarkHoller DarkHoofblast DarkHoofquake DarkHoot "
     "DarkHornstrike DarkHydro DarkKangaClobber DarkKindle DarkLandslide DarkLavasplash DarkLazyleaves "
     "DarkLightningbarb DarkLightningbolt DarkLightninglaunch DarkLotus DarkLullabywind DarkMassiveTusks "
     "DarkMenacingmist DarkMeowferno DarkMightybash DarkMuddymash DarkMudslide DarkPhantomstrike "
     "DarkRapidoxidation DarkRapidpuffs DarkRattlerocks DarkRedhot DarkRiptide DarkRockcharge "
     "DarkRocketpunch DarkRockyroll DarkRootrash DarkSaberslash DarkSaguarostrike DarkShroomsmash "
     "DarkSkystrike DarkSlimeshock DarkSlowslash DarkSmackdown DarkSnappingclaw DarkSoak DarkSoftstrike "
     "DarkSparkler DarkSparkscratch DarkSteamgun DarkStingingshock DarkStomp DarkTaillash DarkTapdance "
     "DarkTempest DarkTentadrool DarkTerraform DarkTonguetornado DarkTorrent DarkTorrentsmash "
     "DarkToxicPuff DarkTridenttussle DarkTrunktusks DarkVenusFlyTrap Darkvinelash DarkWaterdance "
     "DarkWaterjets DarkWickedflames DarkWindstorm DarkWingedfury DarkWingzap DarkZenzephyr Deadlydraft "
     "Deadlydrill Deepsleep Default Demolish Destruction Devilssnare Dirtclaw Dive Dizzy Dizzyingwinds "
     "DoubleBump Drill Dropkick Dualdragon Duststorm Eggcrackles Electricriot Electricshuffle Electrify "
     "Electronstrike Electrozap Emeraldearth EnergyBlast Engulf Enrage Ent Entrap Explosion Facemelter "
     "Fallingleaves Fangfury Featherflow Feed Feelerflail Ferocity Fetidfog Fierybash Fierywaddle Filth "
     "Finslosh Finwave Fireball Fireballs Firebarrage FireDance Fireflight Firesong Firetail Firewater "
     "Fistsoffury Flameball Flameboost Flameclaw Flamestrike Flametail Flaminghearts Flamingprojectile "
     "Flamingtackle Flappingfight Flash Flashingtail FlickeringFlames Flinginghooves Flippersmack Flood "
     "Flopdown Floralfury Flowerpower Flutter Flutterclouds Flyingbolt Flyingkick Flyingswipe Freakout "
     "Freezingstare Fuego Fungalfling Furyflames Fusefire Gale Gash Gatorgeyser Geckoglow Gemchomp Gemjive "
     "Gemrattle Gemsmash GemStrike Geyser Ghostlyglow Gillyweed Glaciate GnashingJaws GooeyCenter Grow "
     "Growlferno Gunkygust Gush Gust H2O Hailstorm Hardjab Hardjolt Harvest Hauntingbreeze Headbash "
     "Headbutt HeatWave Hellfire Highfocus Hit Holler Hoofblast Hoofquake Hoot Hornhammer Hornstrike "
     "Hotheaded Hotspot Hydrachomp Hydro Iceblast Iceroll Ignite Impact Intimidation Invoke Jellyjolt "
     "Joltingjaws Jumbojolt KangaClobber Killercogs Kindle Kissyface Landslide Larvalash Laserfocus "
     "Lashingvines Lavagush Lavapaw Lavasplash Lazyleaves Leafbash Leafblade Leafrot Leafsword Leafysmack "
     "Leafywhip Leaves Leechdrain Life LightBombard Lightcycle LightLiquidmagma Lightningbarb "
     "Lightningbolt Lightningcharge Lightningdance Lightninglaunch Lightningorbs Lightningrod Liquidmagma "
     "Livewire Lotus Lovehurts Lullabywind Macesmash Magmamash Majesticstrikes Mallowbarrage MassiveTusks "
     "Matchsticks Mauler Maulermash Maulingfury Maulingwinds Meditate Megavolts Menacingmist Mend "
     "Meowferno Mightybash Mistral Mistyeyed Mothernature Mothersinstinct Muddymash Mudslide Mummymudbomb "
     "Mush Muskets Naturespoison NaturesSting Needlerifle Noseglow Noxiousfog Ohsaycanyousee Oilfire "
     "Onblast Origin Overpower OverWater Overwhelm Pandabash Passion Pebblepunch Perishedpuff Petrify "
     "Phantomstrike Pharoahsrevenge Phoenixtears Photosynth PincerChop Pincerpain Pincerpolish Pincerquake "
     "Placidpuff Plumas Poison Poisonedpuddle Poke Pollen Preserve Puff Puffyboom Pulse Pummelshock "
     "Purplepuddles Quackattack Quartzquake Quartzstrike Quillkill Rapidoxidation Rapidpuffs Rattlerocks "
     "Razzledazzle Reap Reapingflame Recompose Redhot Reelingwing Refrigerate Regalzephyr Rejuvenate "
     "Relentlessbubbles Reliablefire Renew Replenish Ringoffire Ringsofpower Riptide Rockcharge "
     "Rocketpunch Rockflip RockSmash Rocksteady Rockthrow Rockyroad Rockyroll Rockyruin Rootrash Rosyriot "
     "Rubble Ruffrush Saberslash Sacredstones Saguarostrike Sandclash Sandstorm Savage Savagestaff "
     "Scalenail Scorcher Screwdriver Scythestorm Seasand Seaswell Serpentslime Shellsplash Shinystones "
     "Shockball Shockingkick Shocksmash Shootingspawn Shove Shroomsmash Sicklysweet SinkHole Sirebolt "
     "Skeletalslaughter Skystrike Slap Slash Sleep Slice Slimeshock Slimewave Slowslash Slumberstrike "
     "Smack Smackdown Smellybreeze Snap Snappingclaw Snappingheads Snoutrush Snowshimmer Snowysplash Soak "
     "Sock Softstrike SonicBoom Sow Spark Sparkler Sparkscratch Spinningspray Splash Splashzone "
     "Spookystrike Spray Springshower Sprinkle Sprint Staffsting Stalactite Stalagmite Staticmace Steamgun "
     "Sting Stingerstrike Stingingshock Stomp Stoneclaw Stonyeclipse Storm Strike Sugarrush Summons "
     "Superpower Supershock Supersplash Supersting Sweetlullaby Swellsplash Swipe Swoop Swoopingfury "
     "Swoopinglightning Swooshingsprint Tackleleap Taillash Tailspikes Tailtussle Tailwham Tailwhip "
     "Tailzap Taintedflame Tangle Tapdance Tectonicshift Teleport Tempest Tentabolt Tentacletide "
     "Tentadrool Terraform Thebigfinale Thump Thunderstorm Thwack Tidalwave Tomahawks Tonguetornado "
     "Toothytorch Torchlight Torrent Torrentsmash Toxic ToxicPuff TreeTruncate Tribalterror TrickyTwister "
     "Tridenttussle Triplethreat Trunktusks Turtleterror Tuskyterror Twistedfire Twistedtwister "
     "Twistertoxin Unrelenting Unwashedumbrage Velthane Venom VenusFlyTrap Vinelash Vines Voltage Wallop "
     "Waterdance Waterjets Waterpressure Waterrattle Waveslap Whalewhammy Whammy WhippingLeaves "
     "Whippingtail Whippingwinds Whitehot Whooshingleaves Wickedflames Wickedtorch WickedWillow Widowmaker "
     "Windsofsovereignty Windstorm Windstream Windywhip Wingedfury Wingzap Wisp YankeeDoodle Zap Zapwings "
     "Zenzephyr"},
};

// The package of "BallLightning" is impact_balllightning, but that of "CaptureFail" is action_capture_fail.
std::string packageOf(const std::string& type, const std::string& name) {
    std::string package = lowerCase(type);
    // Names have to stay ASCII: isupper() and tolower() get a plain char here, and for a negative
    // one their behaviour is undefined.
    for (size_t i = 0; i < name.size(); ++i) {
        // The first character gets an underscore in front whatever the type, which parts the name
        // from it; later capitals get one only for "Action". So "Zir1Enter" gives
        // action_zir1_enter, where the digit adds nothing, while "GemStrike" gives
        // impact_gemstrike. Outside "Action", names that differ only in later capitals would
        // therefore share a package.
        if (i == 0 || (type == "Action" && std::isupper(name[i]))) package += '_';
        package += char(std::tolower(name[i]));
    }
    return package;
}
// A static inside the function, so that it exists as soon as the first row asks for it: rows are
// static objects, and C++ does not fix the order in which those of different files are
// constructed. Callers may fill in rows, but must not add, remove or reorder entries or change a
// package, since entry() hands out pointers into the list and relies on its order.
std::vector<EffectList::Entry>& entries() {
    static std::vector<EffectList::Entry> all = [] {
        std::vector<EffectList::Entry> list;
        for (auto& [type, some] : names)
            for (const char *from = some, *to; *from; from = *to ? to + 1 : to) {
                // `to` runs to the end of a word. After a space the next word begins one further
                // on; at the terminator `from` becomes `to`, and the loop ends. The pieces of a
                // literal are joined with nothing in between, so a piece without its last space
                // would melt two names into one, and two spaces in a row would give an entry with
                // an empty name.
                for (to = from; *to && *to != ' ';) ++to;
                const std::string name(from, to);
                // The parentheses are needed: "Effect" and type are both C strings, which cannot
                // be added, but type + name is a std::string. The class name keeps the capitals
                // that the package loses.
                list.push_back({"Effect" + (type + name), packageOf(type, name)});
            }
        // The table is not in the order of packages: "Text" stands before "Impact", for instance.
        // The binary search in entry() uses this same comparison, and would miss entries in an
        // unsorted list.
        std::sort(list.begin(), list.end(), [](auto& a, auto& b) { return a.package < b.package; });
        return list;
    }();
    return all;
}
EffectList::Entry* entry(std::string_view package) {
    auto& all = entries();
    const auto i = std::lower_bound(all.begin(), all.end(), package,
                                    [](auto& e, std::string_view name) { return e.package < name; });
    // For an unknown package lower_bound() gives the next greater one, or the end. Hence both
    // tests, and the end comes first because it must not be read.
    return i != all.end() && i->package == package ? &*i : nullptr;
}

}  // namespace

const std::vector<EffectList::Entry>& EffectList::all() { return entries(); }
// Null if the table has no such name. The pointer stays good as long as the list lives, since that
// does not grow after it is built.
const EffectList::Entry* EffectList::find(std::string_view package) { return entry(package); }

Effects::Effects(const char* type, EffectRows rows) {
    for (const EffectRow& row : rows) {
        EffectList::Entry* const e = entry(packageOf(type, row.name));
        // Finding the package is not enough, for it has lost capitals: a row "Balllightning" would
        // find impact_balllightning, whose class name is EffectImpactBallLightning. A row that
        // does not match ends the program, which for static rows happens while they are being
        // constructed.
        if (!e || e->className != std::string("Effect") + type + row.name) {  // servers have no name for it
            std::fprintf(stderr, "EffectList.cpp does not name the effect %s%s\n", type, row.name);
            std::abort();
        }
        // Replaces what was there, even a row that the plain move has lent to this entry before.
        e->row = row;
        // The twin is sought by package and its class name is not compared, so its capitals do not
        // matter: "Bubbletrouble" asks for impact_darkbubbletrouble, and finds the entry of
        // "Darkbubbletrouble". A move without a twin gets null.
        EffectList::Entry* const twin = entry(packageOf(type, std::string("Dark") + row.name));
        // Lends the whole row, with its sound and `onSelf`, unless the twin has a maker already.
        // So rows may come in either order: a twin's own row that came first is kept, and one that
        // comes later replaces the loan. The name in a lent row is that of the plain move; what
        // marks the entry as dark is its className.
        if (twin && !twin->row.make) twin->row = row;
    }
}

}  // namespace tamlings::battle
