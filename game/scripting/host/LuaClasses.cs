using System.Collections.ObjectModel;
using System.Numerics;
using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Interop;
using MoonSharp.Interpreter.Interop.RegistrationPolicies;

namespace Lampwarden.Game;

/// <summary>
/// The classes of the game that scripts know by name, with their public members. Of an object whose class is not listed
/// here they see what it inherits from one that is; without one they can only hand it on. <c>Name()</c> makes a new object.
/// </summary>
static class LuaClasses
{
    // "Table.Class" stands in a table of that name.
    const string names = """
        SceneObject Component Scene Template Sprite Color Vector2 Vector3 Area Clock Maths Wait Tween LuaEvent DateTime TimeSpan
        UiElement UiRect Text Image Button Toggle ToggleGroup Slider DropDown TextField ScrollView CanvasGroup
        Renderer SpriteRenderer LineRenderer ParticleSystem WorldText Animator AudioSource Collider Hit

        TavoFramework.TavoFacade AppFacade TavoController TavoFramework.TavoView TavoMessage TavoJSONMessage
        TavoFramework.TavoLuaUIViewManager TavoLua.TavoLuaClassBridge TavoLua.TavoLuaModuleBridge TavoResourceManager TavoAssetBundleManager
        TavoDateTime TavoDir2D TavoLocalization TavoLog TavoModalDialogManager TavoModalDialog TavoMsgScrollManager TavoNetworkTime
        TavoNetwork.TavoNetButton TavoPopupTextWindow TavoProbabilityFloat TavoRandom TavoUIGuide TavoUI.TavoButton ModalDialogExitCode
        TavoXmlParam

        AOE2 AOEDemolition AOEHolder AOE AppointFlash AppointImpulse AppointLanceTexSplash AppointLanceTex AppointLance AppointLinkTexCross
        AppointLink Armor AttackInfo AttackModeDesc AttackUtils AuraAreaType BulletBaseLua BulletIon BulletManager BulletPenetrate BulletTrail
        Bullet DamageMode DamageType FixAOESustained Laser MedicLinkTexCross MedicLink MissileAOELua MissileAOEPS MissileAOE MissileCruise
        MissileDelayAOE MissileDelay MissileEngineTearer MissilePositionAOE MissileSecondary MissileType MissileViewOnly Missile RangeFlamer
        RayPierce ShieldMainInfo Shield Weapon

        AssembleUnit CustomUnit DefenceType Drone2Effect EffectManager Effect EngineMainInfo Engine LayerManager MainFrame Model Module MoveType
        Param PartImp Part PlayerData PrefabUnit SimpleUnit Style UnitClass UnitHideFlag UnitMainInfo UnitManager UnitSize UnitState
        UnitType Unit
        BuffList BuffLua Buff SkillAttackInfoLoader SkillAttr SkillList SkillLua Skill InfoSkill KzUnitAI KzUnitConfigDefine KzUnitConfig TargetPick

        BattleTextPopManager Kz2BattleMain KzAudioPlayer KzAudio KzBattleCruiseMain KzBattleLoot KzBattleStatistics KzBattle MissionEvent
        MissionQuestType KzMissionList KzCruiseFleetPVEInfo KzCruiseFleetPVEUnitItemInfo

        DataAccount DataAssembleUnit DataCruiseFleetList DataCruiseFleet DataCustomUnitList DataCustomUnit DataDailyQuestList DataDriver
        DataFleetInUse DataGenericUnitEx DataGenericUnitList DataGenericUnit DataMailList DataMissionPass DataNormalQuestList DataPartList
        DataPart DataPlayerBase DataPlayerInfo DataPlayerItemList DataPlayerStateList DataPrefabUnitList DataPrefabUnit DataQuestBase
        DataRandomQuestList DataShopRecordList DataShopRecord DataTalentTechList DataTopUp DtrlQuest KzWorldData WorldData

        Common GameClient GlobalVariable InfoBullet InfoFaction InfoModel KzUtils KzLobbyMain LobbyPageManager KzShopItemGiftPanel
        KzShopItemPanel ShopMain Shop ToDoTipsPoint ToDoTipsType
        """;

    const string ofFacades = """
        instance Init controller RegisterCommand RegisterMultiCommand RemoveCommand RemoveMultiCommand HasCommand SendMessageCommand
        AddManager HasManager RemoveManager
        """;
    const string ofAttributes = "name ContainsKey GetInt GetBool GetFloat GetStr GetStrList GetDateTime";

    // Classes of which scripts see these members and no others.
    static readonly Dictionary<string, string> membersShown = new()
    {
        ["TavoFacade"] = ofFacades,
        ["AppFacade"] = ofFacades + " StartUp GetUIViewManager",
        ["TavoController"] = "RegisterCommand RegisterViewCommand ExecuteCommand RemoveCommand RemoveViewCommand HasCommand",
        ["TavoView"] = "OnMessage",
        ["TavoLuaUIViewManager"] = "instance Create CreateClassPanel CreatePanel",
        ["TavoLuaClassBridge"] = "LuaAwake",
        ["TavoLuaModuleBridge"] = "LuaAwake",
        ["TavoResourceManager"] = "instance LoadAsset_GameObject LoadAsset_Sprite LoadSubAssets_Sprite ClearMemory",
        ["TavoAssetBundleManager"] = "instance initialize error",
        ["TavoXmlParam"] = ofAttributes,
        ["Param"] = ofAttributes,
    };

    // The classes that loaded tables are made of. Scripts read them and change nothing.
    static readonly HashSet<Type> tables =
        [typeof(InfoBullet), typeof(InfoFaction), typeof(InfoModel), typeof(InfoSkill), typeof(KzUnitConfig), typeof(Param), typeof(TavoXmlParam)];

    static readonly Assembly[] ours = [typeof(SceneObject).Assembly, typeof(TavoLog).Assembly, typeof(LuaClasses).Assembly];

    // The classes by the names that scripts use.
    static readonly Dictionary<string, Type> types = [];
    static readonly Dictionary<Type, HashSet<string>> shown = [];

    /// <summary>Names in the list above that are misspelt or whose class is gone. The content check names them.</summary>
    public static List<string> NamesWithoutClass { get; } = [];

    static LuaClasses()
    {
        var known = ours.SelectMany(a => a.GetTypes()).Where(t => !t.IsNested && !t.IsGenericType)
            .Concat([typeof(Vector2), typeof(Vector3), typeof(DateTime), typeof(TimeSpan)])
            .GroupBy(t => t.Name).ToDictionary(g => g.Key, g => g.Last());
        foreach (var name in Words(names))
        {
            var className = name.Split('.')[^1];
            if (!known.TryGetValue(className, out var type))
            {
                NamesWithoutClass.Add(name);
                continue;
            }
            types.Add(name, type);
            shown.Add(type, membersShown.TryGetValue(className, out var members) ? [.. Words(members)] : null);
            foreach (var inner in type.GetNestedTypes()) shown.Add(inner, null);
        }
        UserData.RegistrationPolicy = new OnlyListed();
    }

    /// <summary>The classes by their names, for whoever checks scripts without running all of them.</summary>
    public static IReadOnlyDictionary<string, Type> ByName => types;

    static string[] Words(string text) => text.Split((char[])null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Puts the classes into the scripts' world, each when it is first asked for.</summary>
    public static void Open(Table globals)
    {
        Answer(globals, "");
        foreach (var table in types.Keys.Where(n => n.Contains('.')).Select(n => n.Split('.')[0]).Distinct())
        {
            var module = new Table(globals.OwnerScript);
            Answer(module, table + ".");
            globals[table] = module;
        }
    }

    static void Answer(Table table, string prefix) => table.MetaTable = new Table(table.OwnerScript)
    {
        ["__index"] = DynValue.NewCallback((_, arguments) =>
        {
            if (arguments[1].Type != DataType.String || !types.TryGetValue(prefix + arguments[1].String, out var type)) return DynValue.Nil;
            var found = UserData.CreateStatic(type);
            table.Set(arguments[1], found);
            return found;
        }),
    };

    /// <summary>The nearest class above that scripts know, or null.</summary>
    static Type Nearest(Type type)
    {
        while (type != null && !shown.ContainsKey(type)) type = type.BaseType;
        return type;
    }

    sealed class OnlyListed : IRegistrationPolicy
    {
        // Lists that stay the game's own when scripts get them, so that scripts can add to them.
        static readonly HashSet<Type> collections =
        [
            typeof(List<>), typeof(Dictionary<,>), typeof(ReadOnlyCollection<>), typeof(ReadOnlyDictionary<,>),
        ];

        static bool IsCollection(Type type) => type.IsGenericType && collections.Contains(type.GetGenericTypeDefinition());

        public bool AllowTypeAutoRegistration(Type type)
        {
            if (IsCollection(type)) return true;
            if (Nearest(type) is not { } known) return ours.Contains(type.Assembly) && !type.IsEnum;    // enums become numbers
            if (known != type && !UserData.IsTypeRegistered(known)) UserData.RegisterType(known);
            return known == type;
        }

        public IUserDataDescriptor HandleRegistration(IUserDataDescriptor newDescriptor, IUserDataDescriptor oldDescriptor)
        {
            if (oldDescriptor != null || newDescriptor == null) return oldDescriptor;
            if (newDescriptor.Type.Assembly == typeof(Script).Assembly) return newDescriptor;
            LuaConversions.ForMembersOf(newDescriptor.Type);
            var isKnown = shown.TryGetValue(newDescriptor.Type, out var members) || IsCollection(newDescriptor.Type);
            return new LuaClass(newDescriptor, isKnown ? members : []);
        }
    }

    /// <summary>A class as scripts see it. What goes wrong in it is an error of the script, which can catch it.</summary>
    /// <param name="shown">The members that they see; null for all.</param>
    sealed class LuaClass(IUserDataDescriptor inner, HashSet<string> shown) : IUserDataDescriptor
    {
        public string Name => inner.Name;
        public Type Type => inner.Type;
        public string AsString(object obj) => IsOpaque ? Type.Name : obj?.ToString() ?? Type.Name;
        public bool IsTypeCompatible(Type type, object obj) => inner.IsTypeCompatible(type, obj);

        readonly bool isFixed = tables.Contains(inner.Type.DeclaringType ?? inner.Type);
        bool IsOpaque => shown is { Count: 0 };

        // The interpreter also takes "add" for Add, which would pass by every guard. What has an indexer may have any key.
        const string indexer = "Item";
        const BindingFlags known = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        readonly HashSet<string> members = [.. inner.Type.GetMembers(known).Select(member => member.Name)];

        bool Shows(DynValue member)
        {
            if (member.Type != DataType.String) return true;
            if (!members.Contains(member.String) && !members.Contains(indexer)) return false;
            return member.String != nameof(GetType) && (shown == null || shown.Contains(member.String));
        }

        public DynValue Index(Script script, object obj, DynValue index, bool isDirectIndexing)
        {
            if (!Shows(index)) return null;
            var member = Try(() => Guarded(inner.Index(script, obj, index, isDirectIndexing)));
            return Type == typeof(SceneObject) && index.String == nameof(SceneObject.Add) ? OnlyForListed(member) : member;
        }

        // A component that is added by its name comes to life, whether scripts can see its members or not.
        static DynValue OnlyForListed(DynValue add) => DynValue.NewCallback((context, arguments) =>
        {
            foreach (var name in arguments.GetArray().Where(argument => argument.Type == DataType.String))
                if (!types.Values.Any(type => type.Name == name.String))
                    throw new ScriptRuntimeException($"Scripts know no component \"{name.String}\".");
            return add.Callback.ClrCallback(context, arguments);
        });

        public bool SetIndex(Script script, object obj, DynValue index, DynValue value, bool isDirectIndexing) =>
            !isFixed && Shows(index) && Try(() => inner.SetIndex(script, obj, index, value, isDirectIndexing));

        public DynValue MetaIndex(Script script, object obj, string metaname)
        {
            if (IsOpaque) return null;
            if (metaname != "__call" || obj != null) return Guarded(inner.MetaIndex(script, obj, metaname));
            // The class itself is the first argument.
            return inner.Index(script, null, DynValue.NewString("__new"), true) is { Type: DataType.ClrFunction } make
                ? DynValue.NewCallback((context, arguments) =>
                    Try(() => make.Callback.ClrCallback(context, new CallbackArguments(arguments.GetArray(1), false))))
                : null;
        }

        static DynValue Guarded(DynValue member) => member is not { Type: DataType.ClrFunction } ? Given(member)
            : DynValue.NewCallback((context, arguments) => Try(() => Given(member.Callback.ClrCallback(context, arguments))), member.Callback.Name);

        static DynValue Given(DynValue value) => value is not { Type: DataType.UserData } ? value : value.UserData.Object switch
        {
            Mortal { IsDestroyed: true } => DynValue.Nil,    // it is null to the game, too
            Enum word => UserData.Create(word),              // otherwise a field's value would never equal the class's own
            _ => value,
        };

        static T Try<T>(Func<T> action)
        {
            try { return action(); }
            catch (Exception error) when (error is not InterpreterException)
            {
                throw new ScriptRuntimeException((error as TargetInvocationException)?.InnerException ?? error);
            }
        }
    }
}
