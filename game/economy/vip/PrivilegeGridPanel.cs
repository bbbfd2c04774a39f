using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A privilege in a cell. A tap tells what it allows.</summary>
public class PrivilegeGridPanel : Component
{
    public Image imageIcon, imageQuality, imageGlow;
    public Text textAmount, textName;
    public bool useQualityColorToText;

    public string infoStr { get; private set; } = "";

    protected override void Created() => Object.GetOrAdd<Button>().Click += OnClickShowButton;

    public virtual void Show(InfoPrivilege privilege)
    {
        var color = Common.rewardColors[Math.Clamp(privilege.quality, 0, Common.rewardColors.Count - 1)];
        if (privilege.image == null) TavoLog.Error("privilege image is null: " + privilege.type);
        Cells.Draw(imageIcon, privilege.image);
        Cells.Tint(imageGlow, color);
        Cells.Tint(imageQuality, color);
        Cells.Write(textAmount, privilege.amountStr);
        Cells.Write(textName, privilege.nameText, useQualityColorToText, color);
        infoStr = privilege.descText;
    }

    public void OnClickShowButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Cells.Explain(this, infoStr);
    }
}

/// <summary>A row of privilege cells.</summary>
public class PrivilegeGridListPanel : Component
{
    public Template gridTemplate;
    [NotAuthored] public readonly List<PrivilegeGridPanel> grids = [];

    /// <param name="exclude">Kinds that get no cell; may be null.</param>
    public void Show(IEnumerable<InfoPrivilege> privileges, PrivilegeType[] exclude) => Show(privileges, exclude, gridTemplate);

    public void Add(InfoPrivilege privilege) => Add(privilege, gridTemplate);
    public void Clear() => Cells.Clear(Object, grids);

    protected void Show(IEnumerable<InfoPrivilege> privileges, PrivilegeType[] exclude, Template template)
    {
        Clear();
        foreach (var privilege in privileges ?? [])
            if (exclude?.Contains(privilege.type) != true) Add(privilege, template);
    }

    protected void Add(InfoPrivilege privilege, Template template)
    {
        var cell = Cells.Add<PrivilegeGridPanel>(template, Object);
        cell.Show(privilege);
        grids.Add(cell);
    }
}

/// <summary>A row whose privileges look dim until they are earned.</summary>
public class PrivilegeGridListPanel_State : PrivilegeGridListPanel
{
    public Template gridTemplateStateOff;

    public void Show(IEnumerable<InfoPrivilege> privileges, bool state, PrivilegeType[] exclude) => Show(privileges, exclude, TemplateOf(state));
    public void Add(InfoPrivilege privilege, bool state) => Add(privilege, TemplateOf(state));

    Template TemplateOf(bool state) => state ? gridTemplate : gridTemplateStateOff;
}
