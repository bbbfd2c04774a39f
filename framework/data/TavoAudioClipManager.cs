using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A sound with the volume at which it is played.</summary>
public readonly record struct TavoAudioClip(AudioClip clip, float volume)
{
    public static readonly TavoAudioClip None;

    public bool isNone => clip == null;
}

/// <summary>
/// Sounds by what they stand for. A file is named after an entry of an enumeration and its volume in percent,
/// "Click_80"; of several for one entry, any may be heard. All managers share what was loaded last.
/// </summary>
public class TavoAudioClipManager
{
    static readonly Dictionary<string, List<TavoAudioClip>> clipDict = [];
    static readonly Dictionary<int, List<TavoAudioClip>> clipList = [];

    public static TavoAudioClipManager CreateManager(string resPath, Type enumType)
    {
        var manager = new TavoAudioClipManager();
        manager.LoadFromRes(resPath, enumType);
        return manager;
    }

    public void LoadFromRes(string resPath, Type enumType)
    {
        if (!enumType.IsEnum) TavoLog.Error("TavoAudioClipManager_Dict.LoadFromRes enumType is not Enum");
        clipDict.Clear();
        clipList.Clear();
        foreach (var entry in Enum.GetValues(enumType)) clipDict[entry.ToString()] = clipList[Convert.ToInt32(entry)] = [];
        foreach (var (name, clip) in Resources.LoadAll<AudioClip>(resPath))
        {
            var words = name.Split('_');
            if (words.Length < 2 || !Enum.TryParse(enumType, words[0], true, out var entry) || !float.TryParse(words[1], out var percent) ||
                !clipList.TryGetValue(Convert.ToInt32(entry), out var clips))
                TavoLog.Error(
                    $"TavoAudioClipManager.LoadFromRes parse clip fail:{resPath}/{name} is not named after one of {enumType.Name} and a volume.");
            else clips.Add(new TavoAudioClip(clip, percent / 100));
        }
    }

    public TavoAudioClip GetClip(Enum type) => GetClip(Convert.ToInt32(type));
    public TavoAudioClip GetClip(int index) => OneOf(clipList.GetValueOrDefault(index));
    public TavoAudioClip GetClip(string name) => OneOf(clipDict.GetValueOrDefault(name));

    static TavoAudioClip OneOf(List<TavoAudioClip> clips) => clips switch
    {
        null or [] => TavoAudioClip.None,
        [var only] => only,
        _ => Dice.Looks.OneOf(clips),
    };
}
