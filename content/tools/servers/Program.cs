// Runs the stand-in servers until it is ended: servers [content folder] [web port] [game port]
// While they run, "curl 127.0.0.1:8080/tell/late" and the like change how they behave; see WebServer.
using Servers;
using XCommon;

SynchronizationContext.SetSynchronizationContext(OneThreadSynchronizationContext.Instance);
using var servers = new StandInServers(
    args.Length > 1 ? int.Parse(args[1]) : 8080,
    args.Length > 2 ? int.Parse(args[2]) : 8090,
    args.Length > 0 ? args[0] : null);
Console.WriteLine($"Account and content server: http://{servers.WebAddress}, game server: {servers.EntryPoint}");
while (true)
{
    OneThreadSynchronizationContext.Instance.Update();
    Thread.Sleep(1);
}
