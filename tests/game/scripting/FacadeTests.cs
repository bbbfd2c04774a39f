using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class FacadeTests
{
    static readonly List<string> heard = [];

    sealed class Listener(string name) : ITavoView
    {
        public void OnMessage(ITavoMessage message) => heard.Add($"{name}:{message.name}");
    }

    public sealed class Command : TavoControllerCommand
    {
        public override void Execute(ITavoMessage message) => heard.Add("command:" + message.body);
    }

    public sealed class NoCommand;
    sealed class Manager : Component;

    readonly TavoFacade facade = new();
    public FacadeTests() => heard.Clear();

    [Fact]
    public void A_command_takes_the_message_from_the_views()
    {
        var first = new Listener("first");
        var second = new Listener("second");
        facade.controller.RegisterViewCommand(first, ["X", "X"]);
        facade.controller.RegisterViewCommand(second, ["Y"]);
        facade.controller.RegisterViewCommand(second, ["X", "Y"]);

        facade.SendMessageCommand("X", 1);
        facade.RegisterCommand("X", typeof(Command));
        facade.SendMessageCommand("X", 2);
        facade.RegisterCommand("X", typeof(NoCommand));
        facade.SendMessageCommand("X", 3);
        facade.RemoveCommand("X");
        // The first has the name twice, and loses one.
        foreach (var view in new[] { first, second }) facade.controller.RemoveViewCommand(view, ["X"]);
        facade.SendMessageCommand("X", 4);
        facade.controller.RemoveViewCommand(first, ["X"]);
        Assert.Equal(["first:X", "second:X", "command:2", "first:X"], heard);
    }

    [Fact]
    public void Managers_keep_their_names_and_outlive_scenes()
    {
        var manager = facade.AddManager<Manager>("FacadeTest");
        Assert.Same(manager, facade.AddManager<Manager>("FacadeTest"));
        facade.AddManager("FacadeTest", new object());
        Assert.Same(manager, facade.GetManager<Manager>("FacadeTest"));
        Assert.Equal(("FrameworkManager", Scene.Kept), (manager.Name, manager.Object.Scene));
        Assert.Throws<InvalidCastException>(() => facade.GetManager<Listener>("FacadeTest"));

        facade.RemoveManager("FacadeTest");
        Assert.True(manager == null);
        Assert.False(facade.HasManager("FacadeTest"));
    }

    [Fact]
    public void Messages_tell_what_they_are()
    {
        Assert.Equal("Notification Name: A\nBody:null\nType:null", new TavoMessage("A").ToString());
        ITavoMessage message = new TavoJSONMessage("A", Json.Parse("{\"b\":1}"));
        message.body = "text";
        Assert.Equal("Notification Name: A\nBody:{\"b\":1}\nType:null", message.ToString());
    }
}
