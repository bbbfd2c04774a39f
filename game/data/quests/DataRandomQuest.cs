using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A place for a quest that is rolled for this player. It is made from a template; what was rolled is stored.</summary>
public class DataRandomQuest : DataQuestBase
{
    /// <summary>Amount, quality and name of a reward.</summary>
    public record struct Rolled(int amount, int quality, string name);

    public class TemplateParam
    {
        public int templateId, missionId, diffcult;

        /// <summary>A template has at most three rewards.</summary>
        public readonly Rolled[] rewards = [new(0, 0, ""), new(0, 0, ""), new(0, 0, "")];
    }

    public int id;

    /// <summary>Whether the place holds a quest.</summary>
    public bool isValid;
    public TemplateParam templateParam = new();

    public override bool isReady => isValid && base.isReady;

    public DataRandomQuest() => dtrl = new DtrlRandomQuest(this);

    public DataRandomQuest(Json data) : this()
    {
        id = data["id"].Int;
        isValid = data["v"].Flag;
        if (!isValid) return;
        progress = data["p"].Int;
        claimed = data["c"].Flag;
        templateParam.templateId = data["tid"].Int;
        templateParam.missionId = data["tm"].Int;
        templateParam.diffcult = data["td"].Int;
        for (var i = 0; i < templateParam.rewards.Length; i++)
            templateParam.rewards[i] = new(data[$"r{i + 1}a"].Int, data[$"r{i + 1}q"].Int, data[$"r{i + 1}n"].Text);
        info = InfoRandomQuestTemplateList.GetTemplate(templateParam.templateId) ??
            throw new InvalidDataException($"There is no template {templateParam.templateId}.");
        ApplyTemplateParamToInfo();
    }

    public Json ToJson()
    {
        var json = new Json
        {
            { "id", id }, { "v", isValid }, { "p", progress }, { "c", claimed },
            { "tid", templateParam.templateId }, { "tm", templateParam.missionId }, { "td", templateParam.diffcult },
        };
        Write("a", reward => reward.amount);
        Write("q", reward => reward.quality);
        Write("n", reward => reward.name);
        return json;

        void Write(string what, Func<Rolled, Json> value)
        {
            for (var i = 0; i < templateParam.rewards.Length; i++) json.Add($"r{i + 1}{what}", value(templateParam.rewards[i]));
        }
    }

    /// <summary>Writes what was rolled into the definition, which is this quest's own copy.</summary>
    public void ApplyTemplateParamToInfo()
    {
        info.missionId = templateParam.missionId;
        info.diffcult = templateParam.diffcult;
        foreach (var (reward, rolled) in info.rewards.Zip(templateParam.rewards))
        {
            reward.amount = rolled.amount;
            reward.quality = rolled.quality;
            if (RewardClazzHelper.IsNameVar(reward.clazz)) reward.name = rolled.name;
        }
    }

    public void Clear()
    {
        isValid = claimed = false;
        progress = 0;
        templateParam = new();
    }
}
