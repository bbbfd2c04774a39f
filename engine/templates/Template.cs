using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// An object tree to make copies of: from a content file (<c>Resources.Load&lt;Template&gt;("GUI/MessageBox/MessageBoxOK")</c>)
/// or any object of a scene, which converts by itself.
/// </summary>
public sealed class Template
{
    readonly ContentFile? file;
    SceneObject original;
    CopyPlan? plan;
    int version = Resources.Version;

    internal Template(SceneObject original) => this.original = original;

    internal Template(ContentFile file)
    {
        this.file = file;
        original = TemplateReader.Read(file);
    }

    public static implicit operator Template?(SceneObject? thing) => thing == null ? null : thing!.AsTemplate;

    public string Name => Original.Name;

    /// <summary>What is copied. That of a file never lives; its fields may be read, and must not be changed.</summary>
    public SceneObject Original
    {
        get
        {
            if (file == null || version == Resources.Version) return original;
            // The file may have been edited while the game runs.
            version = Resources.Version;
            plan = null;
            return original = TemplateReader.Read(file);
        }
    }

    /// <summary>
    /// A copy with all components, values and children, below the parent or at the top of the active scene. It has the
    /// template's name and place. When it is active, its Created and Enabled hooks have run on return.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => Build().Enter(parent);

    /// <summary>The same at a place in the world, which it has before its hooks run.</summary>
    public SceneObject Copy(Vector3 position, float angle = 0, SceneObject? parent = null) => Build().Enter(parent, (position, angle));

    /// <summary>Copies, and gives the copy's component of a class.</summary>
    public T Copy<T>(SceneObject? parent = null) where T : class => Copy(parent).Get<T>()
        ?? throw new InvalidOperationException($"Template {Name} has no {typeof(T).Name}.");

    /// <summary>A copy that belongs nowhere yet and sleeps.</summary>
    internal SceneObject Build()
    {
        var source = Original;
        if (file == null) return new CopyPlan(source).Build();    // a living one changes
        return (plan ??= new CopyPlan(source)).Build();
    }
}

sealed class TemplateLoader : Loader<Template>
{
    public override string[] Extensions => [".xml"];
    public override Template Read(ContentFile file) => new(file);
}
